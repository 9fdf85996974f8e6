namespace Quarnby.Content;

/// <summary>The house in which the players of a server have their flats.</summary>
internal static class ApartmentHouse
{
    private static readonly ApartmentBuildingData Building = ApartmentBuildingData.CreateDefault();

    [JoinsGame]
    private static void AddTo(Scene scene) =>
        scene.Add("ApartmentManager").Add<ApartmentManager>(static flats => flats.building = Building).Add<ApartmentDebugCommands>();
}
