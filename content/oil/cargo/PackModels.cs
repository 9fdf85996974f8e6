namespace Quarnby.Content;

/// <summary>Every pack shows what it is, and is known by its outline. Liquids travel in barrels.</summary>
internal static class PackModels
{
    /// <summary>Two fit beside each other on the smallest bed.</summary>
    private const float Length = 0.7f;

    private static readonly Baking Small = new() { Reach = 0.4f };
    private static readonly Baking Fine = new() { Reach = 0.15f, DropShare = 0.3f };
    private static readonly Finish Bark = Finish.Of("#7A5B40"),
        Cut = Finish.Of("#C9A06A"),
        Ore = Finish.Of("#8A5A44");

    private static readonly Model Planks = Make(
        "planks",
        static kit =>
        {
            for (var row = 0; row < 3; row++)
                foreach (var i in kit.Row(4, new(0, 0, 0.12f)))
                    kit.Box(
                        new(0, 0.04f + (row * 0.085f), -0.18f),
                        new(Length, 0.07f, 0.11f),
                        Palette.Wood.Darker(0.9f + ((i + row) % 3 * 0.06f)),
                        0.008f
                    );
            foreach (var x in (float[])[-0.2f, 0.2f])
                kit.Box(new(x, 0.125f, 0), new(0.03f, 0.256f, 0.486f), Palette.DarkSteel, 0);
        }
    );

    private static readonly Model Blocks = Make(
        "blocks",
        static kit =>
        {
            for (var row = 0; row < 2; row++)
                foreach (var _ in kit.Row(2, new(0.3f, 0, 0)))
                    kit.Box(
                        new(-0.15f, 0.1f + (row * 0.2f), 0),
                        new(0.28f, 0.185f, 0.46f),
                        Palette.Plinth.Darker(1 - (row * 0.05f)),
                        0.015f
                    );
        }
    );

    private static readonly Model Bars = Make(
        "bars",
        static kit =>
        {
            for (var row = 0; row < 3; row++)
                foreach (var _ in kit.Row(4 - row, new(0, 0, 0.13f)))
                    kit.Tapered(
                        new(0, 0.045f + (row * 0.085f), -0.195f + (row * 0.065f)),
                        new(Length, 0.08f, 0.12f),
                        new(0.95f, 0.75f),
                        Palette.Steel,
                        0.008f
                    );
        }
    );

    private static readonly Model Log = Make(
        "log",
        static kit =>
        {
            const float half = Length / 2;
            kit.Cylinder(new(-half, 0.19f, 0), new(half, 0.19f, 0), 0.19f, Bark, 12, 0);
            foreach (var end in (float[])[-half, half])
                kit.Cylinder(new(end, 0.19f, 0), new(end * 1.02f, 0.19f, 0), 0.165f, Cut, 12, 0);
        }
    );

    private static readonly Model Boulder = Make(
        "boulder",
        static kit => kit.Rock(Vector3.Zero, new(0.62f, 0.48f, 0.56f), Palette.Plinth, 5)
    );

    private static readonly Model OreCrate = Make(
        "ore",
        static kit =>
        {
            Crate(kit, Palette.Wood);
            for (var i = 0; i < 5; i++)
                kit.Rock(new(-0.2f + (i % 3 * 0.2f), 0.34f, -0.1f + (i % 2 * 0.2f)), new(0.13f, 0.13f, 0.12f), Ore, i);
        }
    );

    private static readonly Dictionary<ResourceType, (Model Model, Vector3 Size)> Goods = new()
    {
        [ResourceType.Beer] = Good(ImportPacks.Beer, new(0.64f, 0.43f, 0.47f)),
        [ResourceType.Perfume] = Good(ImportPacks.Perfume, new(0.64f, 0.44f, 0.47f)),
        [ResourceType.Clothes] = Good(ImportPacks.Clothes, new(0.56f, 0.38f, 0.44f)),
        [ResourceType.Fruits] = Good(ImportPacks.Fruits, new(0.64f, 0.38f, 0.47f)),
        [ResourceType.Medicine] = Good(ImportPacks.Medicine, new(0.59f, 0.41f, 0.45f)),
        [ResourceType.Grain] = Good(ImportPacks.Grain, new(0.49f, 0.49f, 0.49f)),
        [ResourceType.Plastic] = Good(ChemPacks.Plastic, new(0.49f, 0.48f, 0.49f)),
        [ResourceType.Fertilizer] = Good(ChemPacks.Fertilizer, new(0.49f, 0.5f, 0.49f)),
        [ResourceType.Grease] = Good(ChemPacks.Grease, new(0.64f, 0.46f, 0.31f)),
        [ResourceType.Candles] = Good(ChemPacks.Candles, new(0.64f, 0.48f, 0.47f)),
        [ResourceType.Casing] = Good(ChemPacks.Casing, new(0.6f, 0.43f, 0.31f)),
        [ResourceType.Hose] = Good(ChemPacks.Hose, new(0.58f, 0.34f, 0.48f)),
        [ResourceType.Asphalt] = Good(ChemPacks.Asphalt, new(0.5f, 0.47f, 0.49f)),
        [ResourceType.ConcreteBlock] = Good(ChemPacks.ConcreteBlock, new(0.66f, 0.37f, 0.34f)),
        [ResourceType.Pipes] = Good(ForgePacks.Pipes, new(0.7f, 0.41f, 0.45f)),
        [ResourceType.Nails] = Good(ForgePacks.Nails, new(0.64f, 0.39f, 0.47f)),
        [ResourceType.Gears] = Good(ForgePacks.Gears, new(0.64f, 0.49f, 0.47f)),
        [ResourceType.SawChain] = Good(ForgePacks.SawChain, new(0.65f, 0.35f, 0.24f)),
        [ResourceType.TinPlate] = Good(ForgePacks.TinPlate, new(0.68f, 0.37f, 0.47f)),
        [ResourceType.Steel] = Good(ForgePacks.Steel, new(0.7f, 0.4f, 0.42f)),
        [ResourceType.SmallEngine] = Good(ForgePacks.SmallEngine, new(0.66f, 0.45f, 0.46f)),
        [ResourceType.RepairKit] = Good(ForgePacks.RepairKit, new(0.65f, 0.41f, 0.32f)),
        [ResourceType.TurboPump] = Good(ForgePacks.TurboPump, new(0.66f, 0.49f, 0.46f)),
        [ResourceType.Stool] = Good(JoineryPacks.Stool, new(0.4f, 0.48f, 0.39f)),
        [ResourceType.Handle] = Good(JoineryPacks.Handle, new(0.69f, 0.26f, 0.28f)),
        [ResourceType.Charcoal] = Good(JoineryPacks.Charcoal, new(0.49f, 0.51f, 0.49f)),
        [ResourceType.Crate] = Good(JoineryPacks.Crate, new(0.49f, 0.48f, 0.49f)),
        [ResourceType.PlanedBoard] = Good(JoineryPacks.PlanedBoard, new(0.7f, 0.22f, 0.35f)),
        [ResourceType.Table] = Good(JoineryPacks.Table, new(0.7f, 0.43f, 0.48f)),
        [ResourceType.Frame] = Good(JoineryPacks.Frame, new(0.69f, 0.49f, 0.22f)),
        [ResourceType.LogCabin] = Good(JoineryPacks.LogCabin, new(0.66f, 0.5f, 0.48f)),
        [ResourceType.FurnitureSet] = Good(JoineryPacks.FurnitureSet, new(0.66f, 0.5f, 0.46f)),
    };

    /// <summary>The model and the room it takes.</summary>
    public static (Model Model, Vector3 Size) Of(ResourceType type) =>
        type switch
        {
            ResourceType.Wood => (Planks, new(Length, 0.25f, 0.48f)),
            ResourceType.Stone => (Blocks, new(0.6f, 0.4f, 0.46f)),
            ResourceType.Metal => (Bars, new(Length, 0.26f, 0.52f)),
            ResourceType.Log => (Log, new(Length, 0.38f, 0.38f)),
            ResourceType.Boulder => (Boulder, new(0.6f, 0.46f, 0.54f)),
            ResourceType.Ore => (OreCrate, new(0.62f, 0.48f, 0.5f)),
            _ => Goods[type],
        };

    /// <summary>The size is stated, for to measure it would bake every model at the start.</summary>
    private static (Model, Vector3) Good(Action<ModelKit> build, Vector3 size) =>
        (ModelRecipe.Make($"pack-{build.Method.Name}", build, Fine), size);

    private static void Crate(ModelKit kit, Finish wood)
    {
        kit.Block(Vector3.Zero, new(0.6f, 0.36f, 0.48f), wood, 0.01f);
        foreach (var _ in kit.BothSides())
            kit.Box(new(0.3f, 0.2f, 0), new(0.03f, 0.4f, 0.5f), wood.Darker(0.85f), 0.006f);
    }

    private static Model Make(string name, Action<ModelKit> build) => ModelRecipe.Make("pack-" + name, build, Small);
}
