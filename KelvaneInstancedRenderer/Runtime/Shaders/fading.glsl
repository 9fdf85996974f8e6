// One thread for each slot of the pools that hold prototypes with an animated fade.
#include levels
layout(local_size_x = 256) in;
layout(std430) buffer _FadeStates { Fade fades[]; };
uniform usamplerBuffer _AnimatedPools;
uniform uint _AnimatedPoolCount;
uniform bool _SnapFadeStates, _SkipIntermediateLODs;

// Moves the progress on. True when the fade is over and the next may begin.
bool advance(inout Fade fade, Instance it, Signature s);

void main() {
    uint i = flatIndex(256u);
    if (i >= _AnimatedPoolCount * POOL_SIZE) return;
    Instance it;
    if (!readInstance(texelFetch(_AnimatedPools, int(i / POOL_SIZE)).x * POOL_SIZE + i % POOL_SIZE, it)) return;
    Signature s = signatureOf(it.prototype);
    if (!isAnimated(s)) return;
    uint wanted = levelAt(s, screenSize(it, s));
    Fade fade = fades[it.slot];
    bool snaps = _SnapFadeStates || fade.levels < FADE_KNOWN;
    if (snaps || advance(fade, it, s)) {
        uint from = snaps ? wanted : field(fade.levels, 8, 8);
        uint to = _SkipIntermediateLODs ? wanted : uint(int(from) + sign(int(wanted) - int(from)));
        fade = Fade(from | to << 8 | FADE_KNOWN, 0.0);
    }
    fades[it.slot] = fade;
}
