// Ground that wears something: everything else about it is as with all solid things.
#define GROUND
#include lit
