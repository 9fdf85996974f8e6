namespace Quarnby.Content;

/// <summary>Cars as props, which never move.</summary>
internal static class ParkedCars
{
    public static readonly Prop Estate = Whole(CityCarModel.Estate);
    public static readonly Prop Saloon = Whole(CityCarModel.Saloon);
    public static readonly Prop Van = Whole(CityCarModel.Van);
    public static readonly Prop Hatchback = Whole(CityCarModel.Hatchback);
    public static readonly Prop Tractor = Whole(FarmTractorModel.Vehicle);
    public static readonly Prop Lorry = Whole(BoxTruckModel.Vehicle);
    public static readonly Prop Tanker = Whole(TankerModel.Vehicle);

    public static Prop Whole(VehicleModel model) => new(model.Whole, model.Solids) { Layer = "PropsSmall", IsSolidOnlyNearby = true };
}
