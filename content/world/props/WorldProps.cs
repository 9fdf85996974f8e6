namespace Quarnby.Content;

/// <summary>Everything that stands on the land in numbers. The plan and fixed dice decide where, so each start finds it alike.</summary>
internal static class WorldProps
{
    private static readonly Lazy<PropField> Made = new(static () =>
    {
        var field = new PropField();
        PlaceHouses(field);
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

    private static void PlaceHouses(PropField field)
    {
        var lots = WorldMap.Plan.Lots;
        for (var i = 0; i < lots.Length; i++)
        {
            var (middle, reach) = (lots[i].Position, 4);
            // On a slope the higher side decides: a door is never buried.
            var ground = MathF.Max(MathF.Max(Land.On(middle.X - reach, middle.Y - reach).Y, Land.On(middle.X + reach, middle.Y - reach).Y),
                MathF.Max(Land.On(middle.X - reach, middle.Y + reach).Y, Land.On(middle.X + reach, middle.Y + reach).Y));
            field.Add(HouseProps.Of(lots[i], (int)(Patches.Dice(i, 0, 11) * 64)), new(middle.X, ground, middle.Y), lots[i].Heading);
        }
    }

    private static void PlaceLandmarks(PropField field)
    {
        foreach (var landmark in WorldMap.Plan.Landmarks)
        {
            if (LandmarkProps.For(landmark) is not { } prop) continue;
            if (landmark.Id != "port_cranes") field.Add(prop, Land.On(landmark.Position.X, landmark.Position.Y), 0);
            else
                foreach (var pier in WorldMap.Plan.Places.Where(static p => p.Kind == "pier"))
                    for (var side = -1; side <= 1; side += 2) field.Add(prop, pier.Position + new Vector3(side * 24, 0, 3), 0);
        }
    }
}
