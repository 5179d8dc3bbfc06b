// For sanitized test programs: what libraries and drivers keep to the end is no leak of ours.

/// Once unloaded, a driver has no name that the list below could give.
extern "C" int dlclose(void*) {
    return 0;
}

extern "C" const char* __lsan_default_suppressions() {
    return "leak:libfontconfig\n"
           "leak:cairo_surface_observer_add\n";  // 160 bytes for each picture that is drawn
}
