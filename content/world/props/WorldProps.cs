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
        Quay.Place(field);
        Plots.Place(field);
        StreetFurniture.Place(field);
        Countryside.Place(field);
        Vegetation.Place(field);
        return field;
    });

    public static PropField Field => Made.Value;

    public static void Prepare()
    {
        var field = Made.Value;
        if (GraphicsSettings.CanDraw)
            ModelRecipe.Prepare([.. field.Models]);
    }
}
