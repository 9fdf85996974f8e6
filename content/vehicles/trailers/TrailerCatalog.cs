namespace Quarnby.Content;

/// <summary>All trailers that the player can own. What one holds is read from its model, so that no card says otherwise.</summary>
public static class TrailerCatalog
{
    private static readonly Photo OnCard = new(630, 330) { Turn = 48, Icon = "trailer" };

    /// <summary>With their kilograms, and the share of them that lies on the vehicle.</summary>
    public static readonly (TrailerModel Model, float Mass, float PinShare)[] Models =
    [
        (PlatformTrailerModel.Trailer, 5500, 0.33f),
        (DropSideTrailerModel.Trailer, 7000, 0.33f),
        (PlankCartModel.Trailer, 1100, 0.14f),
        (MeshTrailerModel.Trailer, 2200, 0.14f),
    ];

    [Resource("TrailerCatalog")]
    public static List<TrailerData> Load()
    {
        var catalog = Resources.Content("vehicles/trailers/trailers.json").Read<List<TrailerData>>();
        foreach (var data in catalog)
        {
            var (model, mass, pinShare) = Array.Find(Models, entry => entry.Model.Name == data.trailerId);
            if (model is null)
                throw new ContentException($"trailers.json sells {data.trailerId}, which {nameof(TrailerCatalog)}.{nameof(Models)} lacks.");
            data.description = $"{data.trailerId}_desc";
            data.trailerPrefab = TrailerTemplate.Make(model, mass, pinShare);
            data.cargoSlots = model.CargoPlaces.Length;
            data.drawPicture = () => Pictures.Of(model.Whole, OnCard);
        }
        return catalog;
    }

    [JoinsGame]
    private static void AddTo(Scene scene) =>
        scene
            .Add("TrailerManager")
            .Add<TrailerManager>(static m => m.trailerCatalog = Resources.Load<List<TrailerData>>("TrailerCatalog")!);
}
