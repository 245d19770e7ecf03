#ifdef SANITIZED
/// Drivers of graphics and sound keep memory in their own variables. Unloaded, that would look like our leak.
extern "C" int dlclose(void*) { return 0; }
#endif
