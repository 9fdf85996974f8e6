namespace Quarnby;

/// <summary>What lamps are given when a vehicle is put together.</summary>
public sealed record Veltra_LightSetupData
{
    public float defaultIntensityForHeadlights = 2.5f;
    public float defaultIntensityForBrakeLights = 1;
    public float defaultIntensityForReverseLights = 1;
    public float defaultIntensityForIndicatorLights = 1;

    public Color headlightColor = new(1, 1, 0.9f);
    public Color brakelightColor = new(1, 0.1f, 0.05f);
    public Color taillightColor = new(1, 0.05f, 0.05f);
    public Color reverselightColor = new(0.9f, 1, 1);
    public Color indicatorColor = new(1, 0.5f, 0);

    public bool useLensFlares = true;

    public (float Intensity, Color Color) Of(LightType type) =>
        type switch
        {
            LightType.Headlight_LowBeam or LightType.Headlight_HighBeam => (defaultIntensityForHeadlights, headlightColor),
            LightType.Brakelight => (defaultIntensityForBrakeLights, brakelightColor),
            LightType.Taillight => (defaultIntensityForBrakeLights, taillightColor),
            LightType.Reverselight => (defaultIntensityForReverseLights, reverselightColor),
            _ => (defaultIntensityForIndicatorLights, indicatorColor),
        };
}
