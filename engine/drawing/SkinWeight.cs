namespace Quarnby.Engine;

/// <summary>Up to four bones that move a vertex; the shares add up to 255.</summary>
public struct SkinWeight
{
    internal byte Bone0,
        Bone1,
        Bone2,
        Bone3;
    public byte Share0,
        Share1,
        Share2,
        Share3;
}
