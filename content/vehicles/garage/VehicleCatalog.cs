namespace Quarnby.Content;

/// <summary>All models that the player can own. What a vehicle holds is read from its template, so that no panel says otherwise.</summary>
public static class VehicleCatalog
{
    private const int PictureWidth = 630,
        PictureHeight = 368;

    /// <summary>What the player can own; the traffic has more.</summary>
    public static readonly VehicleModel[] Models =
    [
        PickupModel.Vehicle,
        JeepModel.Vehicle,
        VanModel.Vehicle,
        FlatbedModel.Vehicle,
        BoxTruckModel.Vehicle,
        StakeTruckModel.Vehicle,
        CityTruckModel.Vehicle,
        SmallTankerModel.Vehicle,
        TankerModel.Vehicle,
        FarmTractorModel.Vehicle,
        FlatNoseTractorModel.Vehicle,
        TractorModel.Vehicle,
        SportsPickupModel.Vehicle,
        ClassicPickupModel.Vehicle,
    ];

    /// <summary>Names and prices are known at once; the rest follows when a vehicle is asked for.</summary>
    public static List<VehicleData> Listed => Resources.Load<List<VehicleData>>("VehicleList")!;

    [Resource("VehicleCatalog")]
    public static List<VehicleData> Load() => [.. Only(static _ => true)];

    /// <summary>Some entries of the catalog, without making the templates of all others.</summary>
    public static VehicleData[] Only(Func<VehicleData, bool> isWanted)
    {
        VehicleData[] wanted = [.. Listed.Where(isWanted)];
        foreach (var data in wanted.Where(static data => data.vehiclePrefab is null))
            Complete(data);
        return wanted;
    }

    [Resource("VehicleList")]
    public static List<VehicleData> Read()
    {
        var listed = Resources.Content("vehicles/garage/vehicles.json").Read<List<VehicleData>>();
        foreach (var data in listed)
            data.description = $"vehicle_{data.vehicleId}_desc";
        return listed;
    }

    private static void Complete(VehicleData data)
    {
        if (Resources.Load<Node>("vehicles/" + data.vehicleId) is not { } template)
            return;
        data.vehiclePrefab = template;
        data.cargoCapacity = template.GetInChildren<VehicleCargo>()?.Capacity ?? 0;
        data.oilTankCapacity = template.GetInChildren<VehicleOilTank>()?.Capacity ?? 0;
        data.fuelCapacity = template.GetInChildren<Veltra_FuelTank>()?.fuelTankCapacity ?? 0;
        data.maxSpeed = template.GetInChildren<Veltra_Engine>()?.maximumSpeed ?? 0;
        var model =
            Array.Find(Models, m => m.Name == data.vehicleId)
            ?? throw new ContentException($"vehicles.json sells {data.vehicleId}, which {nameof(VehicleCatalog)}.{nameof(Models)} lacks.");
        data.factoryColor = model.FactoryColor;
        data.drawPicture = paint => Draw(model, paint);
    }

    private static Sprite? Draw(VehicleModel model, int paintIndex)
    {
        if (!Pictures.CanTake)
            return null;
        VehiclePaint.GetShaderPaint(paintIndex, out var color, out var blend);
        return Pictures.Of(model.Whole, new(PictureWidth, PictureHeight) { Paint = blend > 0 ? color : null });
    }
}
