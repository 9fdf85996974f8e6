namespace Quarnby;

/// <summary>Holds the vehicle's axles.</summary>
public sealed class Veltra_Axles : Veltra_Component
{
    private List<Veltra_Axle> _axles = [];

    public IReadOnlyList<Veltra_Axle> Axles => PartLists.Refresh(ref _axles, Node);
}
