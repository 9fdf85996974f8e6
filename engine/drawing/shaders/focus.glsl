layout(binding = 4) uniform sampler2D depth;
// Metres from the eye at which the blur begins, and at which it is whole.
uniform vec2 focus;

float softness(vec2 at) {
    return smoothstep(focus.x, focus.y, eye.w / max(textureLod(depth, at, 0.0).r, 1e-7));
}
