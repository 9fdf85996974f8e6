namespace Quarnby.Content;

/// <summary>Head lamps in their frames and the indicators below them, given on the right side.</summary>
internal readonly record struct NoseLamps(Vector3 Head, Vector2 Size, Vector3 Indicator)
{
    private static readonly Vector2 IndicatorSize = new(0.16f, 0.06f);

    public Lamp[] Lamps =>
        [
            .. VehicleParts.Pair(LightType.Headlight_LowBeam, Head + new Vector3(0, 0, 0.06f), Size),
            .. VehicleParts.Indicators(Indicator + new Vector3(0, 0, 0.01f), IndicatorSize),
        ];

    public void Build(ModelKit kit, Finish frame)
    {
        foreach (var _ in kit.BothSides())
        {
            kit.LampIn(Head, Size.X, Size.Y, frame, VehicleParts.HeadGlass);
            kit.Box(Indicator, new(IndicatorSize, 0.04f), VehicleParts.AmberGlass, 0.01f);
        }
    }
}
