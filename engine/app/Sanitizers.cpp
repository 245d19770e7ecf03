#ifdef SANITIZED
/// Drivers of graphics and sound keep memory in their own variables. Unloaded, that would look like our leak.
extern "C" int dlclose(void*) { return 0; }

/// Where no message bus runs, its library forgets what it has tried.
extern "C" const char* __lsan_default_suppressions() { return "leak:libdbus"; }
#endif
