namespace Quarnby;

/// <summary>Puts a banner above each vehicle that the player owns.</summary>
public sealed class VehicleCargoWorldUIManager : Component
{
    private const string BannerName = "CargoWorldUI";

    public float maxVisibleDistance = 30;

    /// <summary>Metres above the vehicle's top.</summary>
    public float heightOffset = 0.4f;

    /// <summary>The top of a vehicle that shows nothing, and the highest that any has.</summary>
    public float fallbackHeight = 2.2f,
        maxHeightAboveRoot = 5;
    public Color fullColor = Theme.Warning,
        warnColor = Theme.CannotPay;

    /// <summary>None: a <see cref="PlainVehicleBanner"/>.</summary>
    public Node? bannerPrefab;

    private readonly List<ModelRenderer> _rendererBuffer = new(64);

    protected override void Frame()
    {
        if (GarageManager.Instance is not { } garage)
            return;
        Listen(garage.OnVehicleAdded, VehicleAdded);
        garage.GetAllVehicles().ForEach(TryAttach);
        IsEnabled = false;
    }

    public void TryAttach(Node? vehicle)
    {
        if (vehicle.Live is not { } root || root.GetInChildren<VehicleCargoWorldUI>(evenInactive: true) is not null)
            return;
        var cargo = root.GetInChildren<VehicleCargo>(evenInactive: true);
        var tank = root.GetInChildren<VehicleOilTank>(evenInactive: true);
        var fuelTank = root.GetInChildren<Veltra_FuelTank>(evenInactive: true);
        var identity = root.Get<VehicleIdentity>();
        if (cargo is null && tank is null && fuelTank is null && identity is null)
            return;
        var banner = new Node(BannerName, root) { LocalPosition = new(0, HeightOf(root) + heightOffset, 0) };
        banner.Add<VehicleCargoWorldUI>().Attach(cargo, tank, fuelTank, identity, this);
    }

    private void VehicleAdded(Node vehicle, int spot) => TryAttach(vehicle);

    private float HeightOf(Node vehicle)
    {
        _rendererBuffer.Clear();
        vehicle.GetInChildren(_rendererBuffer);
        var height =
            _rendererBuffer.Count == 0 ? fallbackHeight : _rendererBuffer.Max(static r => r.WorldBounds.Max.Y) - vehicle.Position.Y;
        return MathF.Min(height, maxHeightAboveRoot);
    }
}
