layout(std140, binding = 0) uniform View {
    mat4 toScreen, toNearShadow, toFarShadow;
    vec4 eye;
    vec4 sun;
    vec4 sunLight;
    vec4 skyAmbient;
    vec4 groundAmbient;
    vec4 horizon;
    vec4 zenith;
    vec4 glow;
    vec4 cloudLit;
    vec4 cloudShade;
    vec4 wind;
    vec4 shadowTint, highlightTint;
    vec4 lampArea;
    vec4 picture;
    vec4 right, up, forward;
    vec4 gusts;
    vec4 pressing[8];
};

vec3 skyAt(vec3 direction) {
    float x = 1.25 * horizon.w * max(direction.y, 0.0);
    float k = min(1.0, 1.22 * x / (1.0 + x));
    float s = max(0.0, dot(direction, sun.xyz));
    float s2 = s * s, s4 = s2 * s2, s8 = s4 * s4, s16 = s8 * s8;
    return mix(horizon.rgb, zenith.rgb, k) + glow.rgb * ((0.35 * s8 * s2 + 0.10 * s4 + 0.35 * s16 * s16) * (1.0 - 0.55 * k));
}

// Far things take on the sky behind them, so that hills melt into it without a seam.
vec3 throughAir(vec3 color, vec3 toPoint, float height) {
    float x = dot(toPoint, toPoint) * groundAmbient.w * groundAmbient.w * (0.6 + 0.4 / (1.0 + 0.025 * max(height, 0.0)));
    vec3 level = vec3(toPoint.x, max(toPoint.y, 0.0), toPoint.z);
    return mix(color, skyAt(level * inversesqrt(max(dot(level, level), 1e-6))), 0.95 * x / (1.0 + x));
}

// From light to the screen.
vec3 tone(vec3 light) {
    vec3 x = max(light, 0.0) * skyAmbient.w;
    return sqrt(clamp(x * (2.51 * x + 0.03) / (x * (2.43 * x + 0.59) + 0.14), 0.0, 1.0));
}

// How much the bloom takes of a light. Grass is told by the least alpha there is, which the rim of a light must not pass through.
float bloomOf(float light) { return light < 0.1 ? 0.0 : light; }
