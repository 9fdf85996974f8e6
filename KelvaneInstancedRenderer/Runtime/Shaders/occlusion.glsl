// The depth pyramid. Depth runs from 1 at the eye to 0 far away, so the farthest is the least.
layout(r32f) uniform image2D _HZBMipOut;
uniform ivec4 _OccluderMipBounds[8];

void store(int level, ivec2 texel, float depth) {
    ivec4 bounds = _OccluderMipBounds[level];
    if (all(lessThan(texel, bounds.zw))) imageStore(_HZBMipOut, bounds.xy + texel, vec4(depth));
}

#kernel HZBDownscaleSPD
// A group makes 16 x 16 texels of the first level, each of 8 x 8 pixels, and from them its share of the next four.
layout(local_size_x = 16, local_size_y = 16) in;
uniform sampler2D _HZBSource;
uniform ivec2 _HZBViewportSize;
shared float tile[16][16];

float farthestOfBlock(ivec2 texel) {
    if (any(greaterThanEqual(texel * 8, _HZBViewportSize))) return 1.0;
    float farthest = 1.0;
    vec2 pixel = 1.0 / vec2(_HZBViewportSize), corner = vec2(texel * 8) * pixel;
    // One look at the sky settles it.
    for (int y = 7; y > 0 && farthest > 0.0; y -= 2) {
        vec4 row = vec4(1.0);
        for (int x = 1; x < 8; x += 2) row = min(row, textureGather(_HZBSource, corner + vec2(x, y) * pixel));
        farthest = min(farthest, min(min(row.x, row.y), min(row.z, row.w)));
    }
    return farthest;
}

void main() {
    ivec2 texel = ivec2(gl_GlobalInvocationID.xy), at = ivec2(gl_LocalInvocationID.xy);
    float farthest = farthestOfBlock(texel);
    store(0, texel, farthest);
    tile[at.y][at.x] = farthest;
    for (int level = 1; level < 5; level++) {
        barrier();
        int next = 1 << (level - 1);
        if (((at.x | at.y) & (2 * next - 1)) == 0) {
            farthest = min(min(farthest, tile[at.y][at.x + next]), min(tile[at.y + next][at.x], tile[at.y + next][at.x + next]));
            tile[at.y][at.x] = farthest;
            store(level, texel >> level, farthest);
        }
    }
}

#kernel HZBDownscaleTail
// The last levels are so small that each reads the one before the first of them.
layout(local_size_x = 8, local_size_y = 8) in;
uniform int _HZBTailStartMip, _HZBTailMipCount;

float farthestUnder(ivec2 texel, int width) {
    ivec4 source = _OccluderMipBounds[_HZBTailStartMip - 1];
    ivec2 from = texel * width, to = min(from + width, source.zw);
    float farthest = 1.0;
    for (int y = from.y; y < to.y; y++)
        for (int x = from.x; x < to.x; x++) farthest = min(farthest, imageLoad(_HZBMipOut, source.xy + ivec2(x, y)).x);
    return farthest;
}

void main() {
    for (int level = _HZBTailStartMip; level < _HZBTailMipCount; level++) {
        ivec2 size = _OccluderMipBounds[level].zw;
        for (int y = int(gl_LocalInvocationID.y); y < size.y; y += 8)
            for (int x = int(gl_LocalInvocationID.x); x < size.x; x += 8)
                store(level, ivec2(x, y), farthestUnder(ivec2(x, y), 2 << (level - _HZBTailStartMip)));
    }
}
