namespace Quarnby;

/// <summary>A needle on its dial.</summary>
[Authored]
public sealed class SpeedOMeter
{
    public enum TurnAxis
    {
        X,
        Y,
        Z,
    }

    public Node? needle;
    public TurnAxis turnAxis = TurnAxis.Z;

    /// <summary>Degrees for each unit; below 0 with the clock.</summary>
    public float multiplierRotation = -0.0245f;

    /// <summary>Where the needle stands at 0. −1: where it stands when it is first used.</summary>
    public float defRotation = -1;
    public float currentRotation;
    public float input;

    public void Show(float value)
    {
        if (needle.Live is not { } node)
            return;
        var angles = node.LocalAngles;
        var flat = turnAxis == TurnAxis.Z ? node.Get<Rectangle>() : null;
        if (defRotation == -1)
            defRotation =
                flat?.Angle
                ?? (
                    turnAxis switch
                    {
                        TurnAxis.X => angles.X,
                        TurnAxis.Y => angles.Y,
                        _ => angles.Z,
                    }
                );
        input = value;
        currentRotation = defRotation + (multiplierRotation * value);
        if (flat is not null)
            flat.Angle = currentRotation;
        else
            node.LocalAngles = turnAxis switch
            {
                TurnAxis.X => angles with { X = currentRotation },
                TurnAxis.Y => angles with { Y = currentRotation },
                _ => angles with { Z = currentRotation },
            };
    }
}
