namespace Quarnby.Content;

/// <summary>Sets the props on the places of the plan: see <see cref="DressesPlaceAttribute"/>.</summary>
internal static class Plots
{
    public static void Place(PropField field)
    {
        foreach (var place in WorldMap.Plan.Places)
        {
            foreach (var dress in GameParts.DressersOf(place))
                dress(new(field, place));
            if (IsVacant(place))
                MarkOut(new(field, place));
        }
        foreach (var landmark in WorldMap.Plan.Landmarks)
            if (LandmarkProps.For(landmark) is { } prop)
                field.Add(prop, Land.On(landmark.Position.X, landmark.Position.Y), 0);
    }

    /// <summary>Nothing was built there yet, and nobody works there.</summary>
    public static bool IsVacant(Place place) =>
        place.Kind is "shop" or "leisure" or "apartments" or "spare" or "factory" or "lab"
        && GameParts.BuilderOf(place) is null
        && !GameParts.DressersOf(place).Any();

    /// <summary>Stakes at the corners and a board at the road.</summary>
    private static void MarkOut(Plot plot)
    {
        var (right, ahead) = ((plot.Place.Width / 2) - 1, (plot.Place.Depth / 2) - 1);
        foreach (var x in (float[])[-right, right])
        foreach (var z in (float[])[-ahead, ahead])
            plot.Add(StreetProps.Stake, x, z);
        plot.Add(StreetProps.PlotBoard, right - 4, ahead - 1);
        plot.Add(StreetProps.Bricks, 8 - right, 5 - ahead, 12);
        plot.Add(StreetProps.Bricks, 11 - right, 5.4f - ahead, -4);
    }
}
