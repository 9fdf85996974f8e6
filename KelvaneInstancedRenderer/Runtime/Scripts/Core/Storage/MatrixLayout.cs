namespace Quarnby;

/// <summary>
/// Where the regions of the matrix buffer begin, in bytes. All but the wind have an entry for each slot; those that are switched off
/// take no room.
/// </summary>
public readonly record struct MatrixLayout(int Slots, bool HasLightProbes, bool HasColors, int WindSlots)
{
    public const int kSizeOfPackedMatrix = 48;
    public const int kSHBytesPerInstance = 128;
    public const int kColorBytes = 4;
    public const int kWindBytes = 512;

    public int ObjectToWorld => 0;
    public int WorldToObject => checked(Slots * kSizeOfPackedMatrix);
    public int PreviousObjectToWorld => checked(2 * WorldToObject);
    public int LightProbes => checked(3 * WorldToObject);
    public int Colors => checked(LightProbes + (HasLightProbes ? Slots * kSHBytesPerInstance : 0));
    public int Wind => checked(Colors + (HasColors ? Slots * kColorBytes : 0));
    public int Words => checked(Wind + (WindSlots * kWindBytes)) / 4;
}
