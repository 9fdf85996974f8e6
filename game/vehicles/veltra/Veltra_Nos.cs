namespace Quarnby;

[Pending]
public sealed class Veltra_Nos : Veltra_Component
{
    public bool nosInUse => false;

    /// <summary>What is left, 0 to 1.</summary>
    public float amount => 0;
}
