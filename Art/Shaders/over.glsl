// Something lies over a thing: moss, soot. Its colour is one of those that the place knows by number.
#define OVER
#include lit
