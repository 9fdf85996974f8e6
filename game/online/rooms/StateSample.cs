using Quarnby.Wire;

namespace Quarnby;

/// <summary>
/// One sample of a player's stream: position, yaw, speed and flags, then up to five bytes, of which the zeros at the end
/// aren't sent.
/// </summary>
/// <param name="Articulation">Degrees above <see cref="ArticulationZero"/>; 0 without a trailer.</param>
/// <param name="Stamina">Per cent plus 1; 0 outside a duel.</param>
/// <param name="Activity">The state of consuming in the low bits, or else the kind of what is carried above them.</param>
public readonly record struct StateSample(
    Vector3 Position,
    float Yaw,
    float Speed,
    byte Flags,
    byte Emote = 0,
    byte Articulation = 0,
    byte Stamina = 0,
    byte Activity = 0,
    byte ActivityArg = 0
)
{
    public const byte FlagInVehicle = 1,
        FlagTeleport = 2,
        FlagCarryBarrel = 4,
        FlagChopping = 8,
        FlagChopPickaxe = 16,
        FlagFighting = 32,
        FlagBlocking = 64,
        FlagBlockLow = 128;

    private const int ArticulationZero = 128;
    private const int ActivityConsumeMask = 31,
        ActivityCarryShift = 5,
        ActivityCarryMask = 3;

    /// <summary>What lies beyond is no place, speed or angle of this world.</summary>
    private const float LargestNumber = 100_000;

    /// <summary>1 for the axe, 2 for the pickaxe.</summary>
    public byte ChopState =>
        (byte)(
            !Has(FlagChopping) ? 0
            : Has(FlagChopPickaxe) ? 2
            : 1
        );
    public bool HasTrailer => Articulation != 0;
    public float TrailerDegrees => HasTrailer ? Articulation - ArticulationZero : 0;

    /// <summary>−1 when unknown.</summary>
    public float Stamina01 => Stamina == 0 ? -1 : Math.Min(1, (Stamina - 1) / 100f);
    public byte CarryKind => (byte)((Activity >> ActivityCarryShift) & ActivityCarryMask);
    public byte CarryArg => CarryKind == 0 ? default : ActivityArg;
    public byte ConsumeState => (byte)(Activity & ActivityConsumeMask);
    public byte ConsumeItem => ConsumeState == 0 ? default : ActivityArg;

    public static StateSample Of(in LocalPlayerRig.State state, bool teleport)
    {
        var (activity, argument) = state switch
        {
            { inVehicle: true } => (0, 0),
            { consumeState: not 0 } => (state.consumeState & ActivityConsumeMask, state.consumeItem),
            { carryKind: not 0 } => ((state.carryKind & ActivityCarryMask) << ActivityCarryShift, (int)state.carryArg),
            _ => (0, 0),
        };
        return new(
            state.position,
            state.yaw,
            state.speed,
            Flags: (byte)(FlagsOf(state) | (teleport ? FlagTeleport : 0)),
            state.emoteIndex,
            Articulation: (byte)(state.hasTrailer ? Math.Clamp(MathF.Round(state.trailerArticulation), -127, 127) + ArticulationZero : 0),
            Stamina: (byte)(state.fighting ? MathF.Round(state.fightStamina01 * 100) + 1 : 0),
            (byte)activity,
            (byte)argument
        );
    }

    /// <summary>False for what no honest game sends.</summary>
    public static bool TryRead(ref SampleReader reader, out StateSample sample)
    {
        sample = default;
        if (!reader.TryRead(out Vector3 position) || !reader.TryRead(out float yaw) || !reader.TryRead(out float speed))
            return false;
        if (!reader.TryRead(out byte flags) || !IsSane(position) || !IsSane(new(yaw, speed, 0)))
            return false;
        Span<byte> tail = stackalloc byte[5];
        foreach (ref var value in tail)
            reader.TryRead(out value);
        sample = new(position, yaw, speed, flags, tail[0], tail[1], tail[2], tail[3], tail[4]);
        return true;
    }

    public static bool IsSane(Vector3 numbers) => Vector3.LessThanOrEqualAll(Vector3.Abs(numbers), new(LargestNumber));

    public bool Has(byte flag) => (Flags & flag) != 0;

    public void Write(SampleWriter writer)
    {
        writer.Write(Position);
        writer.Write(Yaw);
        writer.Write(Speed);
        writer.Write(Flags);
        ReadOnlySpan<byte> tail = [Emote, Articulation, Stamina, Activity, ActivityArg];
        foreach (var value in tail.TrimEnd(default(byte)))
            writer.Write(value);
    }

    private static int FlagsOf(in LocalPlayerRig.State state)
    {
        var flags = state.carryingBarrel ? FlagCarryBarrel : 0;
        if (state.inVehicle)
            return flags | FlagInVehicle;
        if (state.chopToolIndex != 0)
            flags |= state.chopToolIndex == 1 ? FlagChopping : FlagChopping | FlagChopPickaxe;
        if (state.fighting)
            flags |= FlagFighting | (state.blocking ? FlagBlocking : 0) | (state.blockLow ? FlagBlockLow : 0);
        return flags;
    }
}
