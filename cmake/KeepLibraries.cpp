// Linked into every program of a build with address checks. Graphics drivers keep memory until the process ends, and
// their unloading would make it look like a leak of ours: so they stay.

extern "C" int dlclose(void*)
{
    return 0;
}
