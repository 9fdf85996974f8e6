namespace Quarnby;

/// <summary>Reads the numbers of another game's message. One that no honest game sends would spoil a body or a health bar for good.</summary>
internal static class FightNumbers
{
    private const float Largest = 100_000;

    /// <summary>What is no number at all counts as 0.</summary>
    public static bool TryRead(object? element, out float number)
    {
        number = element switch
        {
            float single => single,
            double wide => (float)wide,
            int whole => whole,
            _ => 0,
        };
        return MathF.Abs(number) <= Largest;
    }

    public static bool TryRead(object?[] message, int start, out Vector3 point) =>
        TryRead(message[start], out point.X) & TryRead(message[start + 1], out point.Y) & TryRead(message[start + 2], out point.Z);

    public static FistFightAnim.Move MoveOf(object? element, FistFightAnim.Move otherwise = FistFightAnim.Move.None) =>
        element is byte code ? (FistFightAnim.Move)code : otherwise;
}
