// What is drawn of an instance, by its size on the screen, its fade and the thinning.
#include levels
layout(std430) readonly buffer _FadeStates { Fade fades[]; };
layout(std430) readonly buffer _ProtoCrossfadeStates { Cycle cycles[]; };
uniform float _CrossFadeWidth;
uniform int _AnimatedCrossfadeMode;
uniform bool _SnapFadeStates;

// "level" has this share of the pixels and "next" the rest. A level beyond the last is nothing.
struct Choice { uint level, next; float share; };

// 0 for an instance that is thinned out, between 0 and 1 while it goes.
float keptShare(Instance it, Signature s, float size) {
    uint mode = field(s.flags.z, 5, 2);
    vec2 limits = unpackHalf2x16(s.density.z), widthAndDensity = unpackHalf2x16(s.density.w);
    float least = float(s.density.x & 0xFFFFu) / 65535.0;
    float way = mode == 2u ? (sqrt(it.distanceSq) - limits.x) * limits.y : mode == 1u ? (limits.x - size) / (limits.x - limits.y) : 0.0;
    float fraction = 1.0 + (least - 1.0) * clamp(way, 0.0, 1.0);
    float room = widthAndDensity.y * fraction - it.hash;
    // No width at either end of the thinning, or some would stay half drawn for good.
    float width = crossfades(s) ? _CrossFadeWidth * min(widthAndDensity.x, min(1.0 - fraction, fraction - least)) : 0.0;
    return room < 0.0 ? 0.0 : room >= width ? 1.0 : room / width;
}

Choice choose(Instance it, Signature s) {
    float size = screenSize(it, s);
    uint none = levelCount(s), level = levelAt(s, size);
    float kept = keptShare(it, s, size);
    if (kept <= 0.0) return Choice(none, none, 1.0);
    Choice choice = Choice(level, none, kept);
    if (isAnimated(s)) {
        Fade fade = fades[it.slot];
        if (fade.levels < FADE_KNOWN || _SnapFadeStates) return choice;
        uint from = field(fade.levels, 0, 8), to = field(fade.levels, 8, 8);
        if (from == to) return Choice(to, none, kept);
        return Choice(from, to, 1.0 - (_AnimatedCrossfadeMode == 0 ? cycles[it.prototype].progress : fade.progress));
    }
    if (crossfades(s) && level < none) {
        float lower = halfOfEight(s.sizes, level), upper = level == 0u ? max(1.0, lower) : halfOfEight(s.sizes, level - 1u);
        float width = (upper - lower) * halfOfEight(s.fadeWidths, level) * _CrossFadeWidth;
        if (size - lower < width) return Choice(level, level + 1u, (size - lower) / width);
    }
    return choice;
}

// Never 0, whose negative would be itself.
int fadeOf(float share) { return clamp(int(share * 127.0 + 0.5), 1, 126); }

bool isMirrored(Instance it) { return determinant(it.axes) < 0.0; }

uint visibilityWord(Instance it, int fade) { return it.slot | uint(fade) << 24; }
