// For sanitized test programs: ignores what libraries and drivers never free.

/// Never unloads drivers: otherwise their names would be missing in leak reports, and the list below couldn't
/// match them.
extern "C" int dlclose(void*) {
    return 0;
}

extern "C" const char* __lsan_default_suppressions() {
    return "leak:libfontconfig\n"
           "leak:cairo_surface_observer_add\n";  // 160 bytes for each drawn picture
}
