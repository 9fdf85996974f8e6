namespace Quarnby;

/// <summary>Fights are judged from above: heights don't count.</summary>
internal static class FightGeometry
{
    private const float SameSpotSquared = 0.0001f;

    /// <summary>None for a way that is too short to lead anywhere.</summary>
    public static Vector3? LevelDirection(Vector3 way) =>
        way with { Y = 0 } is var level && level.LengthSquared() >= SameSpotSquared ? Vector3.Normalize(level) : null;

    public static float? HeadingOf(Vector3 way) => LevelDirection(way) is { } direction ? Maths.HeadingOf(direction) : null;

    /// <summary>Who stands on the same spot counts as in front.</summary>
    public static bool IsInFront(Node fighter, Vector3 other, float halfAngle) =>
        HeadingOf(other - fighter.Position) is not { } heading || MathF.Abs(Maths.DeltaAngle(fighter.Angles.Y, heading)) <= halfAngle;
}
