namespace Quarnby.Content;

/// <summary>The oil field behind the podiums, late in the afternoon. Without a window there is only its sound.</summary>
internal static class MenuBackdrop
{
    private const float Hour = 16.7f,
        FencePiece = 3;

    /// <summary>From the front and the left: faces are lit, and shadows fall back to the right.</summary>
    private static readonly Vector3 SunDirection = Vector3.Normalize(new(0.62f, -0.46f, 0.64f));

    private static readonly Placement Truck = new(new Vector3(3.2f, 0, 30), 118);
    private static readonly (Vector3 Position, float Heading, float Crank)[] Pumps =
    [
        (new(-3.6f, 0, 21), 76, 130),
        (new(10.5f, 0, 40), -70, 20),
        (new(-30, 0, 38), 130, 250),
        (new(34, 0, 40), -110, 300),
    ];

    public static IEnumerable<Model> Models =>
        [.. Things().Select(static t => t.Model).Distinct(), .. PumpParts(), MenuGround.Model, GrassModels.Tuft, GrassModels.RedFlowers];

    public static void AddTo(Scene scene)
    {
        scene.Add("Ambience").Add<MenuAmbience>();
        Daylight.SetHour(Hour);
        Daylight.SunDirection = SunDirection;
        if (!GraphicsSettings.CanDraw)
            return;
        scene
            .Add("Ground")
            .Add<ModelRenderer>(static r => (r.Model, r.Material, r.CastsShadow) = (MenuGround.Model, Material.Ground, false));
        PropGroup.Show(
            scene.Add("Things"),
            [
                .. Things().Select(static thing => (Prop.Plain(thing.Model), thing.Place)),
                .. Grass(GrassModels.Tuft, 420, seed: 3),
                .. Grass(GrassModels.RedFlowers, 30, seed: 4),
            ]
        );
        foreach (var (position, heading, crank) in Pumps)
        {
            var pump = PumpJackModel.MakeTemplate();
            pump.SetParent(scene.Add("Pump"), keepPlace: false);
            pump.SetPlace(position, Maths.Yaw(heading));
            pump.Get<PumpJack>()!.CrankAngle = crank;
        }
    }

    private static Model[] PumpParts() => [PumpJackModel.Base, PumpJackModel.Beam, PumpJackModel.Crank, WellheadModel.Model];

    private static IEnumerable<(Model Model, Placement Place)> Things() => [.. Yard(), .. LoadedTruck(), .. Fence(), .. Trees()];

    private static (Model, Placement)[] Yard() =>
        [
            At(TankModels.Tall.Model, -36, 66, 200),
            At(TankModels.Small.Model, -23, 26, 160),
            At(TankModels.Wide.Model, 34, 76, 180),
            At(WorkModels.Crates.Model, 8.5f, 20, 20),
            At(WorkModels.Pallets.Model, 11, 19, 70),
            At(WorkModels.CableDrum.Model, -11, 17, 50),
            At(BarrelModel.Model, -8.3f, 13.5f, 0, Palette.Red.Color),
            At(BarrelModel.Model, -8.95f, 13.9f, 70),
            At(BarrelModel.Model, -8.45f, 14.5f, 150, Palette.Yellow.Color),
            At(BarrelModel.Model, -0.5f, 16, 30),
            At(BarrelModel.Model, -1.1f, 16.4f, 100, Palette.Red.Color),
        ];

    private static IEnumerable<(Model, Placement)> LoadedTruck()
    {
        var truck = StakeTruckModel.Vehicle;
        yield return (truck.Whole, Truck);
        foreach (var place in truck.CargoPlaces)
            yield return (BarrelModel.Model, new(Matrix4x4.CreateTranslation(place) * Truck.Matrix));
    }

    private static IEnumerable<(Model, Placement)> Fence() =>
        Enumerable.Range(-13, 26).Select(static i => At(SiteModels.Fence, i * FencePiece, 44, 0));

    /// <summary>Two loose rows in a bow, as wide as the camera swings.</summary>
    private static IEnumerable<(Model, Placement)> Trees()
    {
        const int count = 64;
        for (var i = 0; i < count; i++)
        {
            var (angle, distance) = (Maths.Lerp(-75, 75, (i + Dice(i, 1)) / count), (i % 2 == 0 ? 84 : 100) + (12 * Dice(i, 2)));
            var tree = PlantProps.ForestTrees[(int)(Dice(i, 3) * PlantProps.ForestTrees.Length)];
            var position = Vector3.Transform(new(0, 0, distance), Maths.Yaw(angle));
            yield return (tree.Model, new(position, 360 * Dice(i, 4), 0.85f + (0.4f * Dice(i, 5))));
        }
    }

    /// <summary>Single tufts in the yard, more toward its edge, none among the podiums.</summary>
    private static IEnumerable<(Prop, Placement)> Grass(Model model, int tries, int seed)
    {
        for (var i = 0; i < tries; i++)
        {
            var (x, z) = (Maths.Lerp(-26, 26, Dice(i, seed * 7)), Maths.Lerp(8, 42, Dice(i, seed * 11)));
            if (Dice(i, seed * 13) < 0.4f + MenuGround.WildnessAt(x, z))
                yield return (
                    Prop.Leaves(model),
                    new(new(x, 0, z), 360 * Dice(i, seed), 0.55f + (0.5f * Dice(i, seed * 5)), MenuGround.ColorAt(x, z))
                );
        }
    }

    private static (Model, Placement) At(Model model, float x, float z, float heading, Color? paint = null) =>
        (model, new(new Vector3(x, 0, z), heading, paint: paint));

    /// <summary>0 to 1, and the same at every start.</summary>
    private static float Dice(int index, int salt) => (float)(Math.Abs(Math.Sin((index * 12.9898) + (salt * 78.233)) * 43758.5453) % 1);
}
