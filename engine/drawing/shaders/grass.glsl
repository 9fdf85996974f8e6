#include model
#include light
out vec3 color;

#ifdef PICTURE
layout(binding = 4) uniform sampler2D _Ground;
uniform vec4 _GroundArea = vec4(0.0, 0.0, 1.0, 0.0);

vec4 roots() {
    vec2 pixel = (vec2(toX.w, toZ.w) - _GroundArea.xy) / _GroundArea.z + 0.5;
    return vec4(textureLod(_Ground, pixel / vec2(textureSize(_Ground, 0)), 0.0).rgb, 1.0);
}
#else
vec4 roots() { return paint; }
#endif

void main() {
    vec3 position = worldPosition();
    vec3 normal = normalize(worldNormal);
    // The roots have the colour of the ground, so that a meadow has no edge.
    vec4 ground = roots();
    vec3 own = mix(vertexColor.rgb, ground.rgb, vertexSurface.w * ground.a);
    vec3 albedo = own * own;
    vec3 toPoint = position - eye.xyz;
    float lit = sunlight(position, normal);
    vec3 light = albedo * lightOn(position, normal, vertexColor.a, lit);
    float through = max(0.0, dot(normalize(toPoint), sun.xyz));
    light += albedo * sunLight.rgb * (0.45 * through * through * through * lit * vertexColor.a);
    color = tone(throughAir(light, toPoint, position.y));
    gl_Position = toScreen * vec4(position, 1.0);
}
#fragment
#include fade
in vec3 color;
out vec4 shown;

void main() {
    dither();
    shown = vec4(color, 1.0 / 255.0);
}
