namespace Quarnby.Engine;

/// <summary>Keeps numbers that are none out of the physics world, where one would spread to everything it touches.</summary>
internal static class Finite
{
    private static readonly HashSet<Component> Complained = [];

    public static bool Check(Vector3 value, Component owner) => Is(value) || Refuse(owner);

    public static bool Check(Vector3 position, Quaternion rotation, Component owner) =>
        (Is(position) && float.IsFinite(rotation.LengthSquared()) && rotation.LengthSquared() > 1e-6f) || Refuse(owner);

    private static bool Is(Vector3 value) => float.IsFinite(value.X + value.Y + value.Z);

    private static bool Refuse(Component owner)
    {
        if (Complained.Add(owner))
            Log.Error($"[Physics] {owner} was given a force, speed or place that is not a number; it was ignored.", owner);
        return false;
    }

    [AtStart(StartStage.Clean)]
    private static void Reset() => Complained.Clear();
}
