// Which of a light's splits a volume throws a shadow into.
#include volumes
uniform int _CascadePlaneCounts[8];
uniform vec4 _CascadePlanes[36];
uniform mat4 _WorldToLightRotation;
uniform int _HZBShadowSegments;

// Splits that outlive this view, so that what the camera sees now says nothing about them.
uniform uint _LastingSplits;

bool touchesSplit(Volume volume, int split) {
    bool isInside = true;
    for (int i = 0; i < _CascadePlaneCounts[split]; i++) isInside = isInside && reaches(volume, _CascadePlanes[split * 6 + i], 0.0);
    return isInside;
}

#ifdef HZB_ENABLED
// Follows the shadow in steps to where it leaves the split.
bool isShadowSeen(Volume caster, int split) {
    vec3 light = vec3(0.0, 0.0, 1.0) * mat3(_WorldToLightRotation);
    float span = 1e30;
    for (int i = 0; i < _CascadePlaneCounts[split]; i++) {
        vec4 plane = _CascadePlanes[split * 6 + i];
        float toward = -dot(plane.xyz, light);
        if (toward > 1e-3) span = min(span, (dot(plane.xyz, caster.centre) + plane.w) / toward);
    }
    if (span == 1e30 || _HZBShadowSegments < 1) return true;
    float stride = max(span, 0.0) / float(_HZBShadowSegments), reach = stride * 0.5 + caster.radius;
    mat3 edges = transpose(mat3(_WorldToLightRotation)) * mat3(caster.radius, 0, 0, 0, caster.radius, 0, 0, 0, reach);
    for (int i = 0; i < _HZBShadowSegments; i++) {
        Volume piece = Volume(caster.centre + light * (stride * (float(i) + 0.5)), edges, reach);
        if (isInFrustum(piece, 0.0) && !isHidden(piece)) return true;
    }
    return false;
}
#else
bool isShadowSeen(Volume caster, int split) { return true; }
#endif

bool lasts(int split) { return (_LastingSplits >> split & 1u) != 0u; }
