namespace Quarnby;

/// <summary>Keeps two parts turned toward each other, as the halves of a hydraulic ram are.</summary>
public sealed class KinematicP : Component
{
    public Node? Stan_1,
        Stan_2;

    protected override void LateFrame()
    {
        if (Stan_1.Live is not { } one || Stan_2.Live is not { } other)
            return;
        one.Rotation = Maths.LookRotation(other.Position - one.Position, one.Up);
        other.Rotation = Maths.LookRotation(one.Position - other.Position, other.Up);
    }
}
