#include model
#include light
out vec3 tint;
out vec2 place;

// The picture "_MainTex" is tinted between two colours, in patches as many to the metre as "_NoiseSpread" says.
uniform vec4 _HealthyColor = vec4(1.0);
uniform vec4 _DryColor = vec4(1.0);
uniform vec4 _NoiseSpread = vec4(0.1);
uniform vec4 _GrassInvHeight = vec4(1.0);
uniform vec4 _WindSpeed = vec4(0.5);
uniform vec4 _WaveSize = vec4(0.5);
uniform vec4 _WindStrength = vec4(0.5);
uniform vec4 _WavingTint = vec4(1.0);
// 1 turns the quad to the camera.
uniform vec4 _BILLBOARD = vec4(0.0);

void main() {
    vec3 position = worldPosition();
    vec3 root = vec3(toX.w, toY.w, toZ.w);
    if (_BILLBOARD.x > 0.0) {
        vec3 across = normalize(vec3(right.x, 0.0, right.z)) * length(vec3(toX.x, toY.x, toZ.x));
        position = root + across * vertexPosition.x + vec3(toX.y, toY.y, toZ.y) * vertexPosition.y;
    }
    float height = clamp(vertexPosition.y * _GrassInvHeight.x, 0.0, 1.0);
    float wave = 0.5 + 0.5 * sin(wind.z * _WindSpeed.x * 4.0 - dot(root.xz, vec2(0.8, 0.45)) * _WaveSize.x);
    position.xz += wind.xy * (0.2 * _WindStrength.x * wave * height * height);

    vec2 spread = root.xz * _NoiseSpread.x * 3.0;
    float dry = 0.5 + 0.5 * sin(spread.x + 1.7 * sin(spread.y * 0.8)) * sin(spread.y + 1.3 * sin(spread.x * 0.7));
    vec3 own = mix(_HealthyColor.rgb, _DryColor.rgb, dry) * mix(vec3(1.0), _WavingTint.rgb, 0.5 * wave * height);
    // Lit as the ground below it, or every quad would be another shade.
    vec3 normal = vec3(0.0, 1.0, 0.0);
    vec3 light = own * own * lightOn(position, normal, 0.6 + 0.4 * height, sunlight(position, normal));
    tint = tone(throughAir(light, position - eye.xyz, position.y));
    place = vec2(vertexPosition.x + 0.5, vertexPosition.y);
    gl_Position = toScreen * vec4(position, 1.0);
}
#fragment
#include fade
in vec3 tint;
in vec2 place;
out vec4 shown;

layout(binding = 4) uniform sampler2D _MainTex;
uniform vec4 _Cutoff = vec4(0.5);

void main() {
    dither();
    vec4 blade = texture(_MainTex, place);
    if (blade.a < _Cutoff.x) discard;
    shown = vec4(blade.rgb * tint, 1.0 / 255.0);
}
