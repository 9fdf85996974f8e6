namespace Quarnby;

/// <summary>Lets the flare below a lamp take its size and colour from the lamp's light.</summary>
public sealed class Veltra_FlareAdjuster : Component
{
    public float flareMultiplier = 1;
    public bool changeScale = true,
        changeColor = true;

    private LampSource? _light;
    private LensFlare? _flare;
    private float _defaultScale;

    protected override void Started()
    {
        (_light, _flare) = (Get<LampSource>(), Node.GetInChildren<LensFlare>());
        _defaultScale = _flare?.Scale ?? 0;
    }

    protected override void Frame()
    {
        if (_light.Live is not { } lamp || _flare.Live is not { } flare)
            return;
        if (changeScale)
            flare.Scale = _defaultScale * (lamp.Strength ?? Daylight.Lamps) * flareMultiplier;
        if (changeColor)
            flare.Tint = new(lamp.Light.Light.X, lamp.Light.Light.Y, lamp.Light.Light.Z, flare.Tint.A);
    }
}
