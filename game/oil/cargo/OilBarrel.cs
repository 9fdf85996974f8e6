namespace Quarnby;

/// <summary>The pack of crude oil that rigs produce: always one unit.</summary>
public sealed class OilBarrel : CargoPack
{
    /// <summary>What a rig reports for each barrel.</summary>
    public int amount = 10;

    /// <summary>Raised each time a barrel is put into a cargo place.</summary>
    public static Signal<OilBarrel> OnLoadedToVehicle { get; } = new();

    private OilRigController? _sourceRig;

    public override ResourceType CargoType => ResourceType.Oil;
    public override int Units => 1;

    /// <summary>None for barrels from elsewhere.</summary>
    public OilRigController? SourceRig => _sourceRig.Live;

    public void SetSourceRig(OilRigController? rig) => _sourceRig = rig;

    /// <summary>Once: a barrel that is dropped and lifted again no longer stands in its rig's way.</summary>
    public void LeaveRig()
    {
        SourceRig?.NotifyBarrelRemoved();
        SetSourceRig(null);
    }

    public override void AttachToCargoSlot(Node slot)
    {
        base.AttachToCargoSlot(slot);
        OnLoadedToVehicle.Raise(this);
    }
}
