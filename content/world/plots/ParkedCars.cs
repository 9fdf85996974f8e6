namespace Quarnby.Content;

/// <summary>Cars as props, which never move.</summary>
internal static class ParkedCars
{
    public static readonly Prop Estate = Whole(CityCarModel.Estate);
    public static readonly Prop Saloon = Whole(CityCarModel.Saloon);
    public static readonly Prop Van = Whole(CityCarModel.Van);

    /// <summary>It has stood on bricks for years.</summary>
    public static readonly Prop Wreck = new(CityCarModel.Estate.Body, CityCarModel.Estate.Solids);

    private static Prop Whole(VehicleModel model) => new(model.Whole, model.Solids);
}
