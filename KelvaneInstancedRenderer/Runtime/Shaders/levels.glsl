// An instance, its prototype and its level of detail. What is only read comes as texels: a kernel may have but eight storage buffers.
uniform usamplerBuffer _Instances;
uniform samplerBuffer _CullMatrices;
uniform isamplerBuffer _Signatures;
uniform vec4 _CameraPosition;
uniform float _ScreenRatioScale;
uniform bool _IsOrthographic;

// GPUSignatureData, in its six rows.
struct Signature { uvec4 centre, sizes, fadeWidths, density, extents, flags; };

struct Instance {
    uint slot, prototype;
    float hash;
    mat3 axes;
    vec3 pivot;
    float scale, distanceSq;
};

// False for a slot that is empty or hidden.
bool readInstance(uint slot, out Instance it) {
    uint word = texelFetch(_Instances, int(slot)).x;
    vec4 x = texelFetch(_CullMatrices, int(slot) * 3);
    vec4 y = texelFetch(_CullMatrices, int(slot) * 3 + 1);
    vec4 z = texelFetch(_CullMatrices, int(slot) * 3 + 2);
    it.slot = slot;
    it.prototype = word & 0xFFFFu;
    it.hash = float(word >> 16) / 65535.0;
    it.axes = transpose(mat3(x.xyz, y.xyz, z.xyz));
    it.pivot = vec3(x.w, y.w, z.w);
    vec3 squares = x.xyz * x.xyz + y.xyz * y.xyz + z.xyz * z.xyz;
    it.scale = sqrt(max(squares.x, max(squares.y, squares.z)));
    vec3 way = it.pivot - _CameraPosition.xyz;
    it.distanceSq = dot(way, way);
    return it.prototype != NO_PROTOTYPE && int(it.prototype) * 6 < textureSize(_Signatures);
}

uvec4 signatureRow(uint prototype, int row) { return uvec4(texelFetch(_Signatures, int(prototype) * 6 + row)); }

Signature signatureOf(uint p) {
    return Signature(signatureRow(p, 0), signatureRow(p, 1), signatureRow(p, 2), signatureRow(p, 3), signatureRow(p, 4), signatureRow(p, 5));
}

uint field(uint word, int first, int bits) { return (word >> first) & ((1u << bits) - 1u); }
uint levelCount(Signature s) { return field(s.flags.z, 0, 3) + 1u; }
bool crossfades(Signature s) { return field(s.flags.z, 3, 1) != 0u; }
bool isAnimated(Signature s) { return field(s.flags.z, 4, 1) != 0u; }

float halfOfEight(uvec4 pairs, uint index) {
    uvec2 two = index < 4u ? pairs.xy : pairs.zw;
    uint pair = (index & 2u) == 0u ? two.x : two.y;
    return unpackHalf2x16(pair >> ((index & 1u) * 16u)).x;
}

float screenSize(Instance it, Signature s) {
    float size = unpackHalf2x16(s.density.y).y * it.scale * _ScreenRatioScale;
    return _IsOrthographic ? size : size * inversesqrt(max(it.distanceSq, 1e-6));
}

// The first level whose size it reaches; below the last, the number of levels.
uint levelAt(Signature s, float size) {
    vec4 first = vec4(unpackHalf2x16(s.sizes.x), unpackHalf2x16(s.sizes.y));
    vec4 last = vec4(unpackHalf2x16(s.sizes.z), unpackHalf2x16(s.sizes.w));
    uvec4 reached = uvec4(greaterThanEqual(vec4(size), first)) * uvec4(1, 2, 4, 8) + uvec4(greaterThanEqual(vec4(size), last)) * uvec4(16, 32, 64, 128);
    return uint(findLSB(reached.x | reached.y | reached.z | reached.w | (1u << levelCount(s))));
}
