#include model
#include light
out vec3 color;

void main() {
    vec3 position = worldPosition();
    vec3 normal = normalize(worldNormal);
    // The roots have the colour of the ground, so that a meadow has no edge.
    vec3 own = mix(vertexColor.rgb, paint.rgb, vertexSurface.w * paint.a);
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
in vec3 color;
out vec4 shown;

void main() { shown = vec4(color, 0.0); }
