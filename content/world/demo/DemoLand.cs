/*
 * Builds the demo's land, once as data for a Landscape and once as plain nodes and meshes. AddTo
 * first makes the height grid, which the collider, the drawn ground, the tree spots and the
 * landscape data then share, so that they agree on the height. Grid fills the square arrays row by
 * row, x running fastest, and Ground counts on that order. The trees also stand in a second,
 * inactive node, which AddTo returns for the caller to switch on.
 */
namespace Quarnby.Content;

/// <summary>The demo's landscape: rolling ground around the origin, with a round hole, trees that take paint and three kinds of detail.</summary>
internal static class DemoLand
{
    /// <summary>
    /// A ground cell is 2 wide, a detail cell 1. For the trees ten times TreeCount spots are diced
    /// and the first 400 that pass are kept, so stricter rules in TreeSpots could leave fewer.
    /// </summary>
    private const int Cells = 128,
        DetailCells = 256,
        TreeCount = 400;
    /// <summary>
    /// Trees are stored as shares of a box that reaches from Floor to Floor + Height, here -10 to
    /// 20. Height 0 is stored as 0.33, and ground outside the box would give shares below 0 or
    /// above 1.
    /// </summary>
    private const float Edge = 256,
        Floor = -10,
        Height = 30,
        HoleRadius = 7;

    /// <summary>
    /// About 33 from the origin, so within the 45 where HeightAt is level. The pit's fixed height
    /// of -1.5 relies on that.
    /// </summary>
    private static readonly Vector2 Hole = new(-24, -22);
    private static readonly Prop[] Trees = [PlantProps.MakePaintableTree(0.85f), PlantProps.MakePaintableTree(1.2f)];
    /// <summary>
    /// 42 wide under a hole of 14, so that a slanting look through the hole still meets the bottom.
    /// </summary>
    private static readonly Model Pit = ModelRecipe.Make(
        "demo pit",
        static kit => kit.Block(default, new(6 * HoleRadius, 0.2f, 6 * HoleRadius), Finish.Of("#1E1A17"))
    );

    /// <summary>The middle is level, for what is shown there.</summary>
    private static float HeightAt(float x, float z) =>
        12 * (Patches.At(x, z, 45, 91) - 0.5f) * Maths.SmoothStep(45, 110, new Vector2(x, z).Length());

    /// <summary>Answers a node, switched off, that has the same trees as plain nodes.</summary>
    public static Node AddTo(Scene scene)
    {
        // 128 cells have 129 corners to a side, hence the + 1. Heights belong to corners, while
        // IsSolid and the covers belong to cells and ask at their middles.
        var grid = new HeightGrid(new(-Edge / 2), Edge / Cells, Cells + 1, Cells + 1, Grid(Cells + 1, Edge / Cells, 0, HeightAt));
        var (corner, size, trees) = (new Vector3(-Edge / 2, Floor, -Edge / 2), new Vector3(Edge, Height, Edge), TreeSpots(grid));
        var data = new LandscapeData
        {
            Size = size,
            Heights = grid,
            Floor = Floor,
            DetailResolution = DetailCells,
            ScatterMode = DetailScatterMode.Coverage,
            DetailPrototypes = Details(),
            Sow = static () => [Cover(92, 0.35f), Cover(93, 0.5f), Cover(94, 0.62f)],
            WavingAmount = 0.2f,
            HolesResolution = Cells,
            IsSolid = Grid(Cells, Edge / Cells, 0.5f, static (x, z) => Vector2.Distance(new(x, z), Hole) > HoleRadius),
            TreePrototypes = [.. Trees.Select(PropTemplates.Of)],
            Trees =
            [
                .. trees.Select((spot, i) => new TreeInstance((spot.Position - corner) / size, i % 2, spot.Heading * Maths.ToRadians)),
            ],
        };
        var land = scene.Add("Land");
        land.Add<TerrainCollider>(collider => collider.Grid = grid);
        land.Add<ModelRenderer>(r =>
        {
            // The mesh leaves out the same cells that the landscape data marks as not solid, so
            // both have one hole.
            r.Model = Model.Of(Ground(grid, data.IsSolid));
            r.Material = Material.Ground;
            r.CastsShadow = false;
        });
        land.Add<Landscape>(landscape => (landscape.Data, landscape.Position, landscape.DetailDistance) = (data, corner, 60));
        AddTerrainRegistererToAll.Run();
        land.Add<TerrainTreeRandomColor>();
        land.Add<TerrainTreeChopper>();
        AddPit(scene);

        var plain = scene.Add("PlainTrees");
        plain.IsActive = false;
        // i % 2 picks the tree here and in the landscape's tree instances, so each plain tree
        // matches its twin. The heading stays in degrees here and is turned into radians there.
        foreach (var (i, spot) in trees.Index())
            RigTemplate.Part(plain, "Tree", Trees[i % 2].Model, spot.Position, spot.Heading);
        return plain;
    }

    /// <summary>A square of values, from the land's corner; <paramref name="within"/> 0.5 asks at the middles of the cells.</summary>
    private static T[] Grid<T>(int edge, float step, float within, Func<float, float, T> at) =>
        [
            .. Enumerable
                .Range(0, edge * edge)
                .Select(i => at((((i % edge) + within) * step) - (Edge / 2), (((i / edge) + within) * step) - (Edge / 2))),
        ];

    /// <summary>
    /// Nothing grows where the patches are below the given value, and the cover is full 0.25 above
    /// it, so a higher value makes a kind rarer. Seed 92 with size 12 is also what colours the
    /// ground, so the first grass stands where the ground is greener.
    /// </summary>
    private static byte[] Cover(int seed, float from) =>
        Grid(
            DetailCells,
            Edge / DetailCells,
            0.5f,
            (x, z) => (byte)(255 * Maths.SmoothStep(from, from + 0.25f, Patches.At(x, z, 12, seed)))
        );

    /// <summary>Not in the middle, and not under the wave in the north.</summary>
    private static Spot[] TreeSpots(HeightGrid grid) =>
        [
            .. Enumerable
                .Range(0, 10 * TreeCount)
                .Select(static i => (new Vector2(Patches.Dice(i, 0, 95), Patches.Dice(i, 1, 95)) - new Vector2(0.5f)) * (Edge - 8))
                .Where(static at => at.Length() > 48 && !(at.Y > 0 && MathF.Abs(at.X) < 46))
                .Take(TreeCount)
                .Select((at, i) => new Spot(new(at.X, grid.HeightAt(at.X, at.Y), at.Y), i * 47)),
        ];

    private static DetailPrototype[] Details()
    {
        var blades = new DetailPrototype
        {
            Picture = DrawBlades(),
            RenderMode = DetailRenderMode.GrassBillboard,
            MinHeight = 0.4f,
            MaxHeight = 0.8f,
            PositionJitter = 1,
            HoleEdgePadding = 1,
            HealthyColor = Color.Hex("#5F8A3A"),
            DryColor = Color.Hex("#A5A04E"),
        };
        var pebbles = PropTemplates.OfDetail(GrassModels.Pebble, Material.Standard);
        pebbles.Add<KelvaneTerrainDetailOverride>(static other =>
            other.overrideTemplate = PropTemplates.OfDetail(GrassModels.RedFlowers, Material.Grass)
        );
        // Three kinds, and Sow gives three covers: a kind added here needs a cover there.
        return
        [
            blades,
            blades with
            {
                RenderMode = DetailRenderMode.Grass,
                MaxHeight = 1.3f,
                HealthyColor = Color.Hex("#B9A85A"),
            },
            new()
            {
                Template = pebbles,
                IsInstanced = true,
                Density = 0.3f,
                PositionJitter = 1,
                AlignToGround = 1,
            },
        ];
    }

    /// <summary>White, so that a layer's colours come out as they are.</summary>
    private static GraphicsPicture DrawBlades()
    {
        const int edge = 64,
            count = 9;
        var pixels = new uint[edge * edge];
        for (var i = 0; i < pixels.Length; i++)
        {
            // The middle of the pixel, as shares of the picture from 0 to 1.
            var (x, y) = (((i % edge) + 0.5f) / edge, ((i / edge) + 0.5f) / edge);
            pixels[i] = Color.White.WithAlpha(Enumerable.Range(0, count).Any(blade => Covers(blade, x, y)) ? 1 : 0).Packed;
        }
        return new(edge, edge, pixels, "blades");

        static bool Covers(int blade, float x, float y)
        {
            // Share of the blade's own height, which is 0.55 to 0.97 of the picture. The blade
            // bends with its square, so the root stays in place and the tip moves most, by up to
            // 0.12.
            var up = y / (0.55f + (0.42f * Patches.Dice(blade, 0, 96)));
            var middle = 0.15f + (0.7f * blade / (count - 1)) + (0.24f * (Patches.Dice(blade, 1, 96) - 0.5f) * up * up);
            // The width shrinks to nothing at the tip. Above it the right side is negative, so no
            // pixel there is covered and no test for the height is needed.
            return MathF.Abs(x - middle) < 0.03f * (1 - (up * up));
        }
    }

    private static Mesh Ground(HeightGrid grid, bool[] isSolid)
    {
        var vertices = Grid(
            Cells + 1,
            grid.Cell,
            0,
            (x, z) =>
                new Vertex(
                    new(x, grid.HeightAt(x, z), z),
                    grid.NormalAt(x, z),
                    Color.Lerp(Color.Hex("#8A8348"), Color.Hex("#526534"), Patches.At(x, z, 12, 92))
                )
        );
        var indices = new List<int>();
        foreach (var cell in Enumerable.Range(0, isSolid.Length).Where(cell => isSolid[cell]))
        {
            // A row has one corner more than it has cells, so the row number is added. Cell 130 is
            // column 2 of row 1: its corners start at 131 and, a row further north, at 260.
            var (south, north) = (cell + (cell / Cells), cell + (cell / Cells) + Cells + 1);
            indices.AddRange([south, north, north + 1, south, north + 1, south + 1]);
        }
        return new("demo ground", vertices, [.. indices]);
    }

    /// <summary>Else one would see the sky through the hole.</summary>
    private static void AddPit(Scene scene) => RigTemplate.Part(scene.Add("Pit"), "Bottom", Pit, new(Hole.X, -1.5f, Hole.Y));
}
