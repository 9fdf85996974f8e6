namespace Quarnby.Content;

/// <summary>Everything that stands on the land in numbers. The plan and fixed dice decide where, so each start finds it alike.</summary>
internal static class WorldProps
{
    private static readonly Lazy<PropField> Made = new(static () =>
    {
        var field = new PropField();
        Houses.Place(field);
        Refinery.Place(field);
        Port.Place(field);
        PlaceLandmarks(field);
        StreetFurniture.Place(field);
        Vegetation.Place(field);
        return field;
    });

    public static PropField Field => Made.Value;

    public static void Prepare()
    {
        var field = Made.Value;
        if (GraphicsSettings.CanDraw) ModelRecipe.Prepare([.. field.Models]);
    }

    private static void PlaceLandmarks(PropField field)
    {
        foreach (var landmark in WorldMap.Plan.Landmarks)
        {
            if (LandmarkProps.For(landmark) is not { } prop) continue;
            field.Add(prop, Land.On(landmark.Position.X, landmark.Position.Y), 0);
        }
    }
}
