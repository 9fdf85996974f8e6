namespace Quarnby;

/// <summary>What the parts that are moved by keys have in common.</summary>
internal static class Lever
{
    /// <summary>One key takes hold of the lever, another pushes it. A key that isn't set is never held.</summary>
    public static bool IsPushed(Key grip, Key push) => grip != Key.None && push != Key.None && Input.IsHeld(grip) && Input.IsHeld(push);

    /// <summary>From −180 to 180, as limits are given.</summary>
    public static Vector3 AnglesOf(Node? part)
    {
        var angles = part.Live?.LocalAngles ?? default;
        return new(Maths.DeltaAngle(0, angles.X), Maths.DeltaAngle(0, angles.Y), Maths.DeltaAngle(0, angles.Z));
    }

    public static void Slide(Node? part, Vector3 to, float speed)
    {
        if (part.Live is { } moved)
            moved.LocalPosition = Maths.MoveTowards(moved.LocalPosition, to, speed * Time.Delta);
    }

    public static void Order(ref float min, ref float max)
    {
        if (min > max)
            (min, max) = (max, min);
    }
}
