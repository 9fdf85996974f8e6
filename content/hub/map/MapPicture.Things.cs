namespace Quarnby.Content;

// Trees, buildings and tanks, where they really stand.
internal static partial class MapPicture
{
    /// <summary>Square metres and height from which something solid counts as a building.</summary>
    private const float LeastFootprint = 30,
        LeastHeight = 2.5f;

    private static readonly Vector2 ShadowWay = new(0.7f, -0.7f);
    private static readonly Color[] Crowns = [Color.Hex("#6F9657"), Color.Hex("#7DA35F"), Color.Hex("#628A52")];

    private static void DrawTrees(Drawing map)
    {
        HashSet<Prop> kinds =
        [
            PlantProps.Oak,
            PlantProps.Poplar,
            .. PlantProps.StreetTrees,
            .. PlantProps.ForestTrees,
            .. PlantProps.GardenTrees,
        ];
        foreach (var (prop, spot) in WorldProps.Field.All.Where(thing => kinds.Contains(thing.Prop)))
        {
            var (place, radius) = (Flat(spot.Position), prop == PlantProps.Oak ? 4 : 2.5f);
            var crown = Crowns[(int)(Patches.Dice((int)place.X, (int)place.Y, 3) * Crowns.Length) % Crowns.Length];
            map.Disc(place + ShadowWay, radius, Shadow.WithAlpha(0.16f));
            map.Disc(place, radius, crown);
        }
    }

    private static void DrawBuildings(Drawing map)
    {
        foreach (var (prop, spot) in WorldProps.Field.All)
        foreach (var solid in prop.Solids)
        {
            if (solid.Size.X * solid.Size.Z < LeastFootprint || solid.Size.Y < LeastHeight)
                continue;
            var shadow = ShadowWay * Math.Min(1 + (solid.Size.Y / 6), 3);
            var corners = Corners(spot, solid.Min.X, solid.Min.Z, solid.Max.X, solid.Max.Z);
            if (prop.Model.Name.Contains("tank") || prop == TankModels.Sphere)
                DrawTank(map, (corners[0] + corners[2]) / 2, Math.Min(solid.Size.X, solid.Size.Z) * 0.55f, shadow);
            else
                DrawRoof(map, corners, shadow, HouseModels.All.Contains(prop) ? Color.Hex("#D2A182") : Color.Hex("#B5B1AB"));
        }
    }

    private static void DrawTank(Drawing map, Vector2 middle, float radius, Vector2 shadow)
    {
        map.Disc(middle + shadow, radius, Shadow);
        map.Disc(middle, radius, Color.Hex("#9A968E"));
        map.Disc(middle, radius - 0.7f, Color.Hex("#F4F1E8"));
    }

    private static void DrawRoof(Drawing map, Vector2[] corners, Vector2 shadow, Color color)
    {
        map.Fill(Array.ConvertAll(corners, corner => corner + shadow), Shadow);
        Block(map, corners, color);
    }

    private static void DrawLandmark(Drawing map, Landmark landmark)
    {
        var place = landmark.Position;
        if (landmark.Id.StartsWith("turbine", StringComparison.Ordinal))
        {
            var blades = ((float[])[0, 120, 240])
                .Select(turn => (place, place + MinimapUI.RotatePoint(new(0, 12), turn + place.X)))
                .ToList();
            map.Strokes(blades, 2.8f, Shadow);
            map.Strokes(blades, 1.6f, Color.White);
        }
        else if (landmark.Id.EndsWith("lighthouse", StringComparison.Ordinal) || landmark.Id is "radio_mast" or "water_tower")
        {
            map.Disc(place, 5, Color.Hex("#C2553A"));
            map.Disc(place, 3, Color.White);
        }
    }
}
