namespace Quarnby;

[Pending]
public sealed class SkinData
{
    /// <summary>It is sold in the store.</summary>
    public bool IsIap => false;
}
