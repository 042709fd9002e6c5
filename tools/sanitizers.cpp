// Part of every program that is built with sanitizers: settings against false alarms.

/// The software graphics driver, the font list and the desktop's message bus never free all their memory.
extern "C" const char* __lsan_default_suppressions()
{
    return "leak:_dri.so\nleak:libEGL_mesa.so\nleak:libLLVM\nleak:libfontconfig.so\nleak:libdbus-1.so\n";
}

/// When a library's thread-local variables begin at a page, the leak check mistakes them for those of an older C library,
/// and sometimes crashes. Without this interceptor, it finds them through the loader's own memory.
extern "C" const char* __lsan_default_options() { return "print_suppressions=0:intercept_tls_get_addr=0"; }

/// Libraries stay loaded, so that the leak check at the end can still name them.
extern "C" int dlclose(void*) { return 0; }
