namespace Quarnby;

/// <summary>A stroke of the cue.</summary>
public record struct ShotInput
{
    /// <summary>Radians from the table's x axis toward its y axis.</summary>
    public float angle;

    /// <summary>0 to 1.</summary>
    public float power;

    /// <summary>Where the tip meets the ball, within the unit disc: right and up.</summary>
    public float spinX;
    public float spinY;

    /// <summary>With ball in hand: the cue ball is put at <see cref="cuePos"/> first.</summary>
    public bool hasCuePos;
    public Vector2 cuePos;

    public readonly Vector2 Direction => DirectionOf(angle);

    public static Vector2 DirectionOf(float angle) => new(MathF.Cos(angle), MathF.Sin(angle));

    public static float AngleOf(Vector2 direction) => MathF.Atan2(direction.Y, direction.X);

    public readonly ShotInput Clamped()
    {
        var tip = new Vector2(Within(spinX, -1), Within(spinY, -1));
        if (tip.LengthSquared() > 1)
            tip /= tip.Length();
        return this with
        {
            angle = float.IsFinite(angle) ? angle : 0,
            power = Within(power, 0),
            spinX = tip.X,
            spinY = tip.Y,
            hasCuePos = hasCuePos && !float.IsNaN(cuePos.X) && !float.IsNaN(cuePos.Y),
        };
    }

    private static float Within(float value, float least) => float.IsNaN(value) ? 0 : Math.Clamp(value, least, 1);
}
