namespace Quarnby.Wire;

/// <summary>The codes of a <see cref="Refusal"/> that only rooms give.</summary>
public static class RoomRefusal
{
    public const int NameTaken = 100;
    public const int NoSuchRoom = 101;
    public const int NoRandomRoom = 102;

    /// <summary>A room property didn't hold the expected value: somebody else was faster.</summary>
    public const int NotAsExpected = 103;
    public const int Full = 32765;
}
