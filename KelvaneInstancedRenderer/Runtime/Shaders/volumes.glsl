// The space that an instance or a chunk takes: it lies both in the box and in the sphere around the same centre.
struct Volume { vec3 centre; mat3 halfEdges; float radius; };

// Leaves sway out of their bounds.
const float SWAY = 0.3;

Volume volumeOf(Chunk chunk) {
    vec3 low = vec3(chunk.minX, chunk.minY, chunk.minZ), extents = (vec3(chunk.maxX, chunk.maxY, chunk.maxZ) - low) * 0.5;
    return Volume(low + extents, mat3(extents.x, 0, 0, 0, extents.y, 0, 0, 0, extents.z), length(extents));
}

bool reaches(Volume volume, vec4 plane, float padding) {
    vec3 along = abs(plane.xyz * volume.halfEdges);
    return dot(plane.xyz, volume.centre) + plane.w + min(along.x + along.y + along.z, volume.radius) + padding + SWAY >= 0.0;
}

uniform vec4 _FrustumPlanes[6];

bool isInFrustum(Volume volume, float padding) {
    bool isInside = true;
    for (int i = 0; i < 6; i++) isInside = isInside && reaches(volume, _FrustumPlanes[i], padding);
    return isInside;
}

#ifdef HZB_ENABLED
uniform sampler2D _HZBTexture;
uniform mat4 _ViewProjMatrix;
uniform vec4 _FacingDirWorldSpace, _RadialDirWorldSpace;
uniform vec2 _DepthSizeInOccluderPixels;
uniform ivec4 _OccluderMipBounds[8];
uniform int _HZBMipCount, _HZBTightness;
uniform float _HZBPixelExpansion, _HZBTranslationScale;

// The farthest and the nearest depth in a rectangle of the first level, read from the finest level where it is a few texels wide.
vec2 depthsIn(vec2 low, vec2 high) {
    vec2 last = ceil(_DepthSizeInOccluderPixels) - 1.0;
    ivec2 from = ivec2(clamp(low, vec2(0.0), last)), to = ivec2(clamp(high, vec2(0.0), last));
    int span = max(to.x - from.x, to.y - from.y);
    int level = clamp(findMSB(span) + 1 - _HZBTightness, 0, _HZBMipCount - 1);
    ivec2 corner = _OccluderMipBounds[level].xy;
    from = corner + (from >> level);
    to = corner + (to >> level);
    vec2 depths = vec2(1.0, 0.0);
    for (int y = from.y; y <= to.y && depths.x > 0.0; y++)
        for (int x = from.x; x <= to.x; x++) {
            float depth = texelFetch(_HZBTexture, ivec2(x, y), 0).x;
            depths = vec2(min(depths.x, depth), max(depths.y, depth));
        }
    return depths;
}

// The pyramid knows nothing of what lay outside its picture or across its near plane.
bool isHidden(Volume volume) {
    mat3 edges = volume.halfEdges;
    if (_HZBTightness == 0) {
        vec3 facing = _FacingDirWorldSpace.xyz, radial = _RadialDirWorldSpace.xyz;
        edges = mat3(radial, cross(facing, radial), facing) * volume.radius;
    }
    vec4 centre = _ViewProjMatrix * vec4(volume.centre, 1.0);
    mat3x4 reach = mat3x4(_ViewProjMatrix) * edges;
    vec3 low = vec3(1e30), high = vec3(-1e30);
    float distance = 1e30;
    for (int i = 0; i < 8; i++) {
        vec4 corner = centre + reach * (vec3(i & 1, i >> 1 & 1, i >> 2) * 2.0 - 1.0);
        vec3 seen = corner.xyz / max(corner.w, 1e-6);
        low = min(low, seen);
        high = max(high, seen);
        distance = min(distance, corner.w);
    }
    float depth = high.z;
    if (distance <= 0.0 || depth >= 1.0 || min(low.x, low.y) < -1.0 || max(high.x, high.y) > 1.0) return false;

    vec2 from = (low.xy * 0.5 + 0.5) * _DepthSizeInOccluderPixels - _HZBPixelExpansion;
    vec2 to = (high.xy * 0.5 + 0.5) * _DepthSizeInOccluderPixels + _HZBPixelExpansion;
    vec2 cover = depthsIn(from, to);
    if (cover.x <= depth) return false;
    // The eye has moved since, and what hides it has slid aside by as much as it is nearer.
    float slidPerDepth = _HZBTranslationScale / max(distance * depth, 1e-6), slid = slidPerDepth * cover.y;
    if (slid <= 0.25 * _HZBPixelExpansion) return true;
    from -= slid;
    to += slid;
    if (any(lessThanEqual(from, vec2(0.0))) || any(greaterThanEqual(to, _DepthSizeInOccluderPixels))) return false;
    // A near thing slides off a farther one too, and the pyramid doesn't know how far that one goes on behind it.
    float farthest = depthsIn(from, to).x;
    return farthest > depth && slidPerDepth * (cover.y - farthest) <= 0.25 * _HZBPixelExpansion;
}
#else
bool isHidden(Volume volume) { return false; }
#endif
