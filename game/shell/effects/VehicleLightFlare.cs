namespace Quarnby;

/// <summary>The glow around a vehicle's lamp: strongest at night, from near by and from inside its beam.</summary>
// After the camera has moved.
[CallOrder(2100)]
public sealed class VehicleLightFlare : Component
{
    private const float NightBlendPerSecond = 0.5f,
        MinVisible = 0.002f,
        IntensityEpsilon = 0.002f,
        Dark = 0.001f;

    private static long s_cacheFrame = -1;
    private static Camera? s_camera;
    private static float? s_nightBlend;

    public Material? material = Material.Halo;
    public float intensity = 1;
    public Color tint = Color.White;
    public float dayMultiplier = 0.4f;

    /// <summary>What counts as fully on; 0 asks the vehicle's lamp.</summary>
    public float lightFullIntensity;
    public float worldSize = 0.6f;

    /// <summary>A share of the picture's height.</summary>
    public float minScreenSize = 0.045f;
    public float pullToCamera = 0.35f;

    /// <summary>Beside the beam: up to here it is full, and there it is gone.</summary>
    public float coneFullDeg = 40,
        coneZeroDeg = 100;
    public float fadeStartDistance = 60,
        fadeEndDistance = 160;

    private LampSource _light = null!;
    private Veltra_Light? _veltraLight;
    private ValueSet? _values;
    private float _cosFull,
        _cosZero;
    private float _sentIntensity = -1;
    private Color? _sentColor;

    /// <summary>As it was last drawn; 0 while it is not.</summary>
    public float Strength { get; private set; }

    [AtStart(StartStage.Earliest)]
    private static void Reset() => (s_cacheFrame, s_camera, s_nightBlend) = (-1, null, null);

    protected override void Created()
    {
        if (Get<LampSource>() is not { } light || material is null)
        {
            Log.Warning($"[VehicleLightFlare] {Node.Name}: нет Light или материала — блик выключен.", this);
            IsEnabled = false;
            return;
        }
        (_light, _veltraLight) = (light, Get<Veltra_Light>());
        fadeEndDistance = MathF.Max(fadeEndDistance, fadeStartDistance + 1);
        RecalcCones();
    }

    protected override void LateFrame()
    {
        RefreshFrameCache();
        Strength = s_camera.Live is { } camera ? StrengthFor(camera) : 0;
        if (Strength > 0)
            Draw();
    }

    private void RecalcCones()
    {
        coneFullDeg = Math.Clamp(coneFullDeg, 0, 179);
        coneZeroDeg = Math.Clamp(coneZeroDeg, coneFullDeg + 1, 180);
        _cosFull = MathF.Cos(coneFullDeg * Maths.ToRadians);
        _cosZero = MathF.Cos(coneZeroDeg * Maths.ToRadians);
    }

    private static void RefreshFrameCache()
    {
        if (s_cacheFrame == Time.FrameNumber)
            return;
        (s_cacheFrame, s_camera) = (Time.FrameNumber, Camera.Main);
        var target = NightLightsManager.Instance is { IsNight: false } ? 0 : 1;
        s_nightBlend = Maths.MoveTowards(s_nightBlend ?? target, target, Time.Delta * NightBlendPerSecond);
    }

    private float StrengthFor(Camera camera)
    {
        var lit = _light.Strength ?? Daylight.Lamps;
        var full = lightFullIntensity > 0 ? lightFullIntensity : _veltraLight?.intensity ?? 1;
        if (lit <= Dark || full <= Dark)
            return 0;
        var toCamera = camera.Node.Position - Node.Position;
        var distance = toCamera.Length();
        if (distance < 0.01f || distance >= fadeEndDistance)
            return 0;
        var cone = Maths.SmoothStep(_cosZero, _cosFull, Vector3.Dot(Node.Forward, toCamera) / distance);
        var near = 1 - Maths.InverseLerp(fadeStartDistance, fadeEndDistance, distance);
        var strength = near * cone * MathF.Min(1, lit / full) * intensity * Maths.Lerp(dayMultiplier, 1, s_nightBlend ?? 1);
        return strength > MinVisible ? strength : 0;
    }

    private void Draw()
    {
        _values ??= FixedValues();
        var own = _light.Light.Color;
        var color = new Color(own.R * tint.R, own.G * tint.G, own.B * tint.B, tint.A);
        if (color != _sentColor)
            _values.Set("_Color", (_sentColor = color).Value);
        if (MathF.Abs(Strength - _sentIntensity) > IntensityEpsilon)
            _values.Set("_Intensity", _sentIntensity = Strength);
        Renderer.DrawOnce(DiscMesh.Disc, material!, Matrix4x4.CreateTranslation(Node.Position), _values, s_camera);
    }

    private ValueSet FixedValues()
    {
        var values = new ValueSet();
        values.Set("_WorldSize", MathF.Max(0.01f, worldSize));
        values.Set("_MinScreenSize", minScreenSize);
        values.Set("_Pull", pullToCamera);
        return values;
    }
}
