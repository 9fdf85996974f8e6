namespace Quarnby.Content;

/// <summary>What lines the roads and fields outside the town. The Oil Road, which every player drives first, is set by hand.</summary>
internal static class Countryside
{
    /// <summary>Other people's wells, which nod in the fields. None at the start, where it would be taken for the uncle's.</summary>
    public static readonly (Vector2 Place, float Heading)[] Wells = [(new(1196, 318), 350), (new(1032, 412), 200)];

    public static readonly (Vector2 Place, float Heading) WindPump = (new(1328, 365), 130);

    private static readonly Prop Well = new(PumpJackModel.Base, Prop.Standing(0, -0.3f, 2.7f, 4, 8.2f));

    public static void Place(PropField field)
    {
        foreach (var path in RoadLayout.Plan.Paths)
            if (path.Road.Id == "oil_road")
                LineOilRoad(new(field, path, OnRight: true), new(field, path, OnRight: false));
            else if (path.Road.Kind == RoadKind.Field)
                LineByChance(new(field, path, OnRight: false));
        foreach (var area in WorldMap.Plan.Areas)
            if (area.Kind == "wheat")
                Harvest(field, area);
            else if (area.IsField)
                Tend(field, area);
        Pastures.Place(field);
        foreach (var (place, heading) in Wells)
            field.Add(Well, Land.On(place.X, place.Y), heading);
        field.Add(CountryProps.WindPump, Land.On(WindPump.Place.X, WindPump.Place.Y), WindPump.Heading);
    }

    /// <summary>Metres count from the base toward the town. The north stays low: refinery, cranes and sea are seen there.</summary>
    private static void LineOilRoad(Roadside north, Roadside south)
    {
        north.Fence(40, 176, 4.5f);
        north.Billboard(118, 17, "sign_oil_country");
        north.Trees(58, 76, 9, 18, PlantProps.Oak);
        south.Trees(176, 396, 4.6f, 11, PlantProps.Poplar);
        south.Pipeline(172, 400, 8.5f);
        north.Hedgerow(218, 244, 16);
        north.Trees(312, 326, 12, 13, PlantProps.StreetTrees);
        north.Fence(308, 404, 4.5f);

        const float bridge = 408;
        var middle = north.Road.PointAt(bridge);
        north.Field.Add(PipelineProps.Bridge, middle, Maths.HeadingOf(north.Road.AheadAt(bridge)));
        north.Pipeline(bridge + 3, 516, 8.5f);
        north.Trees(420, 446, 14, 13, PlantProps.GardenTrees);
        north.Hedgerow(450, 522, 13);
        south.Fence(490, 530, 4.5f);
        south.Trees(496, 524, 9, 12, PlantProps.GardenTrees);
        north.Billboard(492, 5.5f, "sign_welcome");
    }

    /// <summary>The other side has the power line.</summary>
    private static void LineByChance(Roadside side)
    {
        const float stretch = 72;
        for (var from = 24f; from + stretch < side.Road.Length - 16; from += stretch + 12)
        {
            switch (Patches.Dice((int)from, (int)side.Road.Length, 62))
            {
                case < 0.2f:
                    side.Trees(from, from + stretch, 5, 12, PlantProps.Poplar);
                    break;
                case < 0.45f:
                    side.Hedgerow(from, from + stretch, 6);
                    side.Trees(from + 10, from + stretch, 8, 45, PlantProps.Oak);
                    break;
                case < 0.7f:
                    side.Fence(from, from + stretch, 4.5f);
                    break;
            }
        }
    }

    /// <summary>A tractor on the ploughed land, a scarecrow in the rape, and sheep that are let into the clover.</summary>
    private static void Tend(PropField field, GroundArea area)
    {
        var corners = area.Outline;
        switch (area.Kind)
        {
            case "ploughed":
                Put(ParkedCars.Tractor, 0.32f, 0.45f, 4, (int)corners[0].X % 2 == 0 ? Palette.Red.Color : Palette.Teal.Color);
                Put(FarmModels.HayWagon, 0.1f, 0.12f, 60);
                break;
            case "rape":
                Put(FarmModels.Scarecrow, 0.3f, 0.3f, 20);
                Put(FarmModels.Scarecrow, 0.72f, 0.66f, 200);
                break;
            case "clover":
                for (var i = 0; i < 9; i++)
                    Put(PastureProps.Sheep, 0.35f + (0.3f * Patches.Dice(i, 0, 88)), 0.35f + (0.3f * Patches.Dice(i, 1, 88)), i * 70);
                break;
        }

        void Put(Prop prop, float across, float along, float heading, Color? paint = null)
        {
            var place = Vector2.Lerp(Vector2.Lerp(corners[0], corners[1], across), Vector2.Lerp(corners[3], corners[2], across), along);
            field.Add(prop, Land.On(place.X, place.Y), heading, paint);
        }
    }

    /// <summary>A hedgerow around the field, an oak at two of its corners, and bales in rows.</summary>
    private static void Harvest(PropField field, GroundArea area)
    {
        const int rows = 4;
        var corners = area.Outline;
        OpenLand.Line(field, PlantProps.Hedgerow, PlantProps.HedgerowLength, corners[^1], corners[0], corners[1], corners[2]);
        foreach (var corner in corners[..2])
            if (OpenLand.IsFree(corner, 4))
                field.Add(PlantProps.Oak, Land.On(corner.X, corner.Y), corner.X);
        for (var i = 0; i < rows * rows; i++)
        {
            var (u, v) = (((i % rows) + 0.2f + (0.6f * Patches.Dice(i, 0, 63))) / rows, ((i / rows) + 0.5f) / rows);
            var place = Vector2.Lerp(Vector2.Lerp(corners[0], corners[1], u), Vector2.Lerp(corners[3], corners[2], u), v);
            if (Array.TrueForAll(Wells, well => Vector2.Distance(well.Place, place) > 8))
                field.Add(CountryProps.Bale, Land.On(place.X, place.Y), place.X * 40);
        }
    }
}
