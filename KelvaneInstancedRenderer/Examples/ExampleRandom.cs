namespace Quarnby;

/// <summary>Dice for one call of an example: xorshift32 from a hashed seed.</summary>
internal struct ExampleRandom
{
    private uint _state;

    public ExampleRandom(uint seed)
    {
        var v = seed + 62;
        v = (v ^ 61 ^ (v >> 16)) * 9;
        v = (v ^ (v >> 4)) * 0x27D4EB2D;
        _state = v ^ (v >> 15);
        Next();
    }

    /// <summary>From the engine's own dice.</summary>
    public static Color32 AnyColor() => new((byte)Chance.Range(0, 256), (byte)Chance.Range(0, 256), (byte)Chance.Range(0, 256));

    public uint Next()
    {
        var drawn = _state;
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return drawn;
    }

    /// <summary>0 to 1.</summary>
    public float NextFloat() => BitConverter.UInt32BitsToSingle(0x3F800000 | (Next() >> 9)) - 1;
}
