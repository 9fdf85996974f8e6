layout(binding = 4) uniform sampler2D depth;
// Metres from the eye at which the blur begins, and at which it is whole.
uniform vec2 focus;

// Of the four pixels nearest to a place: 0 sharp, 1 wholly blurred.
vec4 softnessAround(vec2 at) {
    return smoothstep(vec4(focus.x), vec4(focus.y), eye.w / max(textureGather(depth, at), 1e-7));
}
