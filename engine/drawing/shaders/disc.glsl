#include model
out vec2 place;
out vec4 color;

#ifdef HALO
uniform vec4 _Color = vec4(1.0);
uniform vec4 _Intensity = vec4(1.0);
uniform vec4 _WorldSize = vec4(0.0);
uniform vec4 _MinScreenSize = vec4(0.0);
uniform vec4 _Pull = vec4(0.0);
#endif

void main() {
    vec3 centre = vec3(toX.w, toY.w, toZ.w);
    float radius = toX.x;
    vec2 turned = vec2(vertexPosition.x * toY.x - vertexPosition.y * toY.y, vertexPosition.x * toY.y + vertexPosition.y * toY.x);
    place = turned;
    vec3 toPoint = centre - eye.xyz;
#ifdef HALO
    vec3 shine = paint.rgb * instanceGlow;
    if (_WorldSize.x > 0.0) {
        radius = max(_WorldSize.x, length(toPoint) * length(up.xyz) * 2.0 * _MinScreenSize.x);
        centre -= normalize(toPoint) * _Pull.x;
        place = vertexPosition.xy;
        shine = vec3(1.0);
    }
    shine *= _Color.rgb * _Intensity.x;
#endif
    vec3 toRight = normalize(right.xyz), toUp = normalize(up.xyz);
    vec2 offset = vertexPosition.xy * radius;
#ifndef HALO
    vec2 streak = vec2(dot(toRight, toZ.xyz), dot(toUp, toZ.xyz));
    offset += streak * dot(streak, vertexPosition.xy) / max(length(streak), 1e-6);
#endif
    vec3 position = centre + toRight * offset.x + toUp * offset.y;
#ifdef HALO
    color = vec4(shine * shine, 1.0);
    // In front of the lamp that it surrounds.
    position -= normalize(toPoint) * min(0.6, length(toPoint) * 0.2);
    float air = length(toPoint) * groundAmbient.w;
    color.rgb /= 1.0 + 0.6 * air * air;
#else
    vec3 light = sunLight.rgb * (0.35 + 0.3 * max(0.0, sun.y)) + skyAmbient.rgb;
    // At night, pale dust would stand around a vehicle like a light of its own.
    light *= 1.0 - 0.45 * zenith.w;
    color = vec4(tone(throughAir(paint.rgb * paint.rgb * light, toPoint, centre.y)), instanceGlow);
#endif
    gl_Position = toScreen * vec4(position, 1.0);
}
#fragment
#include view
in vec2 place;
in vec4 color;
out vec4 shown;

// How far from its rim a disc is at its densest.
uniform vec4 _Softness = vec4(0.55);

void main() {
    float inside = max(0.0, 1.0 - dot(place, place));
#ifdef HALO
    float around = inside * inside * inside * 0.42, core = pow(inside, 30.0) * 0.9;
    shown = vec4(color.rgb * around + sqrt(color.rgb) * core, bloomOf((around + core) * 0.4));
#else
    shown = vec4(color.rgb * (0.93 + 0.1 * place.y), color.a * smoothstep(0.0, _Softness.x, inside));
#endif
}
