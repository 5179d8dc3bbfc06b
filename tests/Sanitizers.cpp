// For sanitized test programs: what libraries and drivers keep to the end is no leak of ours.

/// Once unloaded, a driver has no name that the list below could give.
extern "C" int dlclose(void*) {
    return 0;
}

extern "C" const char* __lsan_default_suppressions() {
    return "leak:libfontconfig\n"
           "leak:libpango\n"
           "leak:libgallium\n"
           "leak:swrast_dri\n"
           "leak:libEGL\n"
           "leak:libLLVM\n";
}
