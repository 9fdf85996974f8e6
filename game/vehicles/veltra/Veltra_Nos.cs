namespace Quarnby;

[Pending]
public sealed class Veltra_Nos : Veltra_Component
{
    public bool nosInUse => false;
}
