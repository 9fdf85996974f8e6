#include model
out vec2 place;
out vec4 color;

void main() {
    vec3 centre = vec3(toX.w, toY.w, toZ.w);
    vec2 turned = vec2(vertexPosition.x * toY.x - vertexPosition.y * toY.y, vertexPosition.x * toY.y + vertexPosition.y * toY.x);
    place = turned;
    vec3 position = centre + (normalize(right.xyz) * vertexPosition.x + normalize(up.xyz) * vertexPosition.y) * toX.x;
    vec3 toPoint = centre - eye.xyz;
#ifdef HALO
    color = vec4(paint.rgb * paint.rgb * instanceGlow, 1.0);
    // In front of the lamp that it surrounds.
    position -= normalize(toPoint) * min(0.6, length(toPoint) * 0.2);
    float air = length(toPoint) * groundAmbient.w;
    color.rgb /= 1.0 + 0.6 * air * air;
#else
    vec3 light = sunLight.rgb * (0.35 + 0.3 * max(0.0, sun.y)) + skyAmbient.rgb;
    color = vec4(tone(throughAir(paint.rgb * paint.rgb * light, toPoint, centre.y)), instanceGlow);
#endif
    gl_Position = toScreen * vec4(position, 1.0);
}
#fragment
#include view
in vec2 place;
in vec4 color;
out vec4 shown;

void main() {
    float inside = max(0.0, 1.0 - dot(place, place));
#ifdef HALO
    float light = inside * inside * inside * 0.55 + pow(inside, 24.0) * 0.8;
    shown = vec4(sqrt(color.rgb) * light, light * 0.4);
#else
    shown = vec4(color.rgb * (0.93 + 0.1 * place.y), color.a * smoothstep(0.0, 0.55, inside));
#endif
}
