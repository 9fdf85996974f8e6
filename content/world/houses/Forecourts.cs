namespace Quarnby.Content;

/// <summary>The ground around the buildings of the town: flagstones from shops and blocks to the footway, and a path to each house.</summary>
internal static class Forecourts
{
    private const float Above = 0.03f,
        Footway = 1.1f,
        Farthest = 12;

    private static readonly string[] Trades = ["sign_bakery", "sign_chemist", "sign_cafe", "sign_greengrocer", "sign_tools"];
    private static readonly Color[] Accents = [.. ((string[])["#A9432F", "#2F7058", "#8A5A2C", "#4F7034", "#2F5C8A"]).Select(Color.Hex)];
    private static readonly Color[] CarPaints =
    [
        .. ((string[])["#C8452F", "#EDE6D6", "#3D6E9E", "#E8A92E", "#6F8F90", "#5F7A62"]).Select(Color.Hex),
    ];

    private static HouseLot[] Lots => WorldMap.Plan.Lots;

    public static Model[] Make(GroundPaint paint) =>
        // The empty level keeps them out of the far land, which is drawn as one.
        [
            .. Lots.Where(IsPaved)
                .AsParallel()
                .AsOrdered()
                .Select(lot => new Model("forecourt", [Pave(lot, paint, 3), Pave(lot, paint, 9), new("none", [], [])], [40, 110])
                {
                    VanishAt = 110,
                    CoversGround = true,
                }),
        ];

    /// <summary>All over what is paved.</summary>
    public static IEnumerable<Vector2> Points()
    {
        foreach (var lot in Lots.Where(IsPaved))
            for (var right = -HalfWidthOf(lot); right <= HalfWidthOf(lot); right += 0.6f)
            for (var (ahead, end) = (RearOf(lot), FrontOf(lot) + ReachOf(lot, right)); ahead <= end; ahead++)
                yield return lot.PointAt(right, ahead);
    }

    public static void Furnish(PropField field, int number, Vector3 foot)
    {
        var lot = Lots[number];
        var (front, accent) = (FrontOf(lot), Accents[number % Accents.Length]);
        switch (lot.Kind)
        {
            case "house":
                foreach (var side in (float[])[-1, 1])
                    Put(PlantProps.Blossoms, side * 2.2f, front + 2.6f, 0, CarPaints[(number + (int)side + 1) % 4], away: 2.4f);
                break;
            case "shop":
                Put(TownProps.Table, -6, front + 3.2f, 20, accent);
                if (number % 2 == 0)
                    Put(TownProps.Table, 5.6f, front + 3.2f, -15, accent);
                else
                    Park(10.2f, 1);
                break;
            case "block":
                AddShop(-12.4f, number);
                AddShop(1.5f, number + 2);
                Put(TownProps.Table, -15, front + 3.4f, 10, accent);
                Put(TownProps.Kiosk, 14.5f, front + 3.6f, 0, Palette.Teal.Color);
                Put(TownProps.Playground, -6, -front - 10, 0, null, away: 6);
                Put(StreetProps.Bench, 2, -front - 10, 270, null);
                Put(PlantProps.Oak, 9, -front - 13, 0, null, away: 5);
                Park(19.6f, 2);
                break;
        }

        void Park(float right, float ahead) =>
            Put(number % 3 == 0 ? ParkedCars.Hatchback : ParkedCars.Saloon, right, ahead, 0, CarPaints[number % CarPaints.Length]);

        void AddShop(float right, int trade)
        {
            var place = lot.GroundAt(right, front) with { Y = foot.Y };
            field.Add(TownProps.ShopFront, place, lot.Heading, Accents[trade % Trades.Length]);
            field.Write(TownProps.OnShopFront(Trades[trade % Trades.Length]), place, lot.Heading);
        }

        void Put(Prop prop, float right, float ahead, float turn, Color? paint, float away = 3)
        {
            var place = lot.GroundAt(right, ahead);
            if (HasRoom(lot, place, away))
                field.Add(prop, place, lot.Heading + turn, paint);
        }
    }

    /// <summary>Two who talk before each block.</summary>
    public static IEnumerable<Haunt> People()
    {
        PersonLook[] looks = [Townsfolk.Woman, Townsfolk.Clerk, Townsfolk.Girl, Townsfolk.Man, Townsfolk.OldMan];
        foreach (var (number, lot) in Lots.Where(static lot => lot.Kind == "block").Index())
        {
            yield return new(looks[number % 5], Pastime.TalkFirst, lot.GroundAt(-10, FrontOf(lot) + 3.6f), lot.Heading + 90)
            {
                SleepsAtNight = true,
            };
            yield return new(looks[(number + 1) % 5], Pastime.TalkSecond, lot.GroundAt(-8.85f, FrontOf(lot) + 3.6f), lot.Heading - 90)
            {
                SleepsAtNight = true,
            };
        }
    }

    private static bool IsPaved(HouseLot lot) => lot.Kind != "barn" && ReachOf(lot, 0) < Farthest;

    private static bool HasRoom(HouseLot own, Vector3 point, float away) =>
        Land.RoadEdgeAt(point.X, point.Z) > away
        && Array.TrueForAll(WorldMap.Plan.Places, place => place.DistanceTo(point.X, point.Z) > away)
        && Array.TrueForAll(Lots, lot => lot == own || MathF.Abs(lot.Position.X - point.X) > 30 || DistanceTo(lot, point) > away - 1);

    private static float DistanceTo(HouseLot lot, Vector3 point)
    {
        var local = Vector3.Abs(Vector3.Transform(point - new Vector3(lot.Position.X, 0, lot.Position.Y), Maths.Yaw(-lot.Heading)));
        return MathF.Max(local.X - (lot.Width / 2), local.Z - (lot.Depth / 2));
    }

    private static float HalfWidthOf(HouseLot lot) => lot.Kind == "house" ? 0.9f : lot.Width / 2;

    /// <summary>From the middle of the lot to the wall.</summary>
    private static float FrontOf(HouseLot lot) =>
        lot.Kind switch
        {
            "block" => 6,
            "shop" => 5,
            _ => 3.5f,
        };

    /// <summary>A walk runs behind each block.</summary>
    private static float RearOf(HouseLot lot) => lot.Kind == "block" ? -9 : 0;

    /// <summary>Metres from the wall to the footway.</summary>
    private static float ReachOf(HouseLot lot, float right)
    {
        var reach = 0f;
        while (reach < Farthest && Land.ExactRoadEdgeAt(lot.GroundAt(right, FrontOf(lot) + reach)) > Footway)
            reach += 0.1f;
        return reach;
    }

    private static Mesh Pave(HouseLot lot, GroundPaint paint, float cell)
    {
        var skin = new GroundSkin(paint);
        var (half, front) = (HalfWidthOf(lot), FrontOf(lot));
        var (columns, rows) = ((int)MathF.Ceiling(2 * half / cell), (int)MathF.Ceiling(7 / cell));
        var isBlock = lot.Kind == "block";
        float[] reaches = [.. Enumerable.Range(0, columns + 1).Select(column => ReachOf(lot, RightOf(column)))];
        for (var column = 0; column < columns; column++)
        for (var row = 0; row < rows; row++)
            skin.Quad(Corner(column, row), Corner(column, row + 1), Corner(column + 1, row + 1), Corner(column + 1, row));
        for (var column = 0; isBlock && column < columns; column++)
        {
            var (left, right) = (RightOf(column), RightOf(column + 1));
            skin.Quad(At(left, RearOf(lot)), At(left, -front), At(right, -front), At(right, RearOf(lot)));
        }
        return skin.ToMesh("forecourt");

        float RightOf(int column) => (2 * half * column / columns) - half;

        int Corner(int column, int row) => At(RightOf(column), front + (reaches[column] * row / rows));

        int At(float right, float ahead)
        {
            var point = lot.GroundAt(right, ahead);
            // Between two corners the ground may rise.
            var highest = MathF.Max(
                MathF.Max(HeightAt(right - 1, ahead), HeightAt(right + 1, ahead)),
                MathF.Max(HeightAt(right, ahead - 1), HeightAt(right, ahead + 1))
            );
            return skin.Corner(point, Paving.Footway, Above + MathF.Max(0, highest - point.Y));
        }

        float HeightAt(float right, float ahead) => lot.GroundAt(right, ahead).Y;
    }
}
