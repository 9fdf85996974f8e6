/*
 * Derives both the lamps and their glass from one point, so that light and lens can't drift apart.
 * Indicators are on top, tail and brake light share the middle, and the reversing light is below.
 */
namespace Quarnby.Content;

/// <summary>Rear lamps one above the other at the corner of a body, given by the middle one on the right.</summary>
internal readonly record struct TailLamps(Vector3 Middle)
{
    /// <summary>
    /// Half the middle lens plus half an outer one, 0.07 + 0.04, so the three touch without a gap.
    /// </summary>
    private const float Width = 0.1f,
        Step = 0.11f;

    public Lamp[] Lamps =>
        [
            .. VehicleParts.Indicators(Above, new(Width, 0.08f), facesRear: true),
            .. VehicleParts.Pair(LightType.Taillight, Middle, new(Width, 0.14f), facesRear: true),
            .. VehicleParts.Pair(LightType.Brakelight, Middle, new(Width, 0.14f), facesRear: true),
            .. VehicleParts.Pair(LightType.Reverselight, Below, new(Width, 0.08f), facesRear: true),
        ];

    private Vector3 Above => Middle + new Vector3(0, Step, 0);
    private Vector3 Below => Middle - new Vector3(0, Step, 0);

    public void Build(ModelKit kit)
    {
        foreach (var _ in kit.BothSides())
        {
            kit.Box(Above, new(Width, 0.08f, 0.05f), VehicleParts.AmberGlass, 0);
            kit.Box(Middle, new(Width, 0.14f, 0.05f), VehicleParts.TailGlass, 0);
            kit.Box(Below, new(Width, 0.08f, 0.05f), VehicleParts.ClearGlass, 0);
        }
    }
}
