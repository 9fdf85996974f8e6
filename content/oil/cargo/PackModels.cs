/*
 * Supplies the model and the size of each pack that is not a barrel. The common goods are built
 * here in static fields; the others come from methods marked with PackOfAttribute, which ReadGoods
 * finds by reflection when the class is first used. Of looks through its own cases first, then
 * through Goods, and throws if neither has the type. The sizes are written by hand beside the
 * models and become box colliders in CargoTemplates, so a changed model needs its size checked
 * too.
 */
using System.Reflection;

namespace Quarnby.Content;

/// <summary>Every pack shows what it is, and is known by its outline. Liquids travel in barrels.</summary>
internal static class PackModels
{
    /// <summary>Two fit beside each other on the smallest bed.</summary>
    private const float Length = 0.7f;

    /// <summary>
    /// Static fields are set from top to bottom, and Make and ReadGoods read Small and Fine while
    /// the fields below are being set. Both must therefore stay above the models and Goods.
    /// </summary>
    private static readonly Baking Small = new() { Reach = 0.4f };
    private static readonly Baking Fine = new() { Reach = 0.15f, DropShare = 0.3f };
    private static readonly Finish Bark = Finish.Of("#7A5B40"),
        Cut = Finish.Of("#C9A06A"),
        Ore = Finish.Of("#8A5A44");

    private static readonly Model Planks = Make(
        "planks",
        static kit =>
        {
            // Three layers at 0.04, 0.125 and 0.21, each 0.07 thick, end at 0.245, just within the
            // size of 0.25 in Of. The shade runs through 0.9, 0.96 and 1.02 by (i + row) % 3, so
            // neighbours differ, both sideways and upwards.
            for (var row = 0; row < 3; row++)
                foreach (var i in kit.Row(4, new(0, 0, 0.12f)))
                    kit.Box(
                        new(0, 0.04f + (row * 0.085f), -0.18f),
                        new(Length, 0.07f, 0.11f),
                        Palette.Wood.Darker(0.9f + ((i + row) % 3 * 0.06f)),
                        0.008f
                    );
            // The straps enclose the stack and show 8 mm outside it: they end at 0.253 above
            // planks that end at 0.245, and at 0.243 beside planks that end at 0.235.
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
            // Each layer has one bar fewer and starts 0.065 further in, half the spacing of 0.13,
            // so its bars lie over the gaps below: 4, 3 and 2 bars, centred on z = 0.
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
            // Multiplying pushes either end outwards whatever its sign: 0.35 becomes 0.357, so the
            // cut face stands 7 mm out of the bark.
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
            // The two remainders spread the lumps over a grid of three by two without repeating a
            // place: (-0.2, -0.1), (0, 0.1), (0.2, -0.1), (-0.2, 0.1), (0, -0.1). They start at
            // 0.34, a little below the crate's top at 0.36.
            for (var i = 0; i < 5; i++)
                kit.Rock(new(-0.2f + (i % 3 * 0.2f), 0.34f, -0.1f + (i % 2 * 0.2f)), new(0.13f, 0.13f, 0.12f), Ore, i);
        }
    );

    private static readonly Dictionary<ResourceType, (Model Model, Vector3 Size)> Goods = ReadGoods();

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
            _ when Goods.TryGetValue(type, out var good) => good,
            _ => throw new InvalidOperationException(
                $"{type} has no pack: mark the method that builds it [PackOf(ResourceType.{type}, …)]."
            ),
        };

    /// <summary>
    /// Each marked method must fit Action&lt;ModelKit&gt;, or CreateDelegate throws. Two marks for
    /// one type make Add throw. As this runs while the class is being initialised, either failure
    /// makes all packs unavailable, not just the one. A mark for a type that Of names itself, such
    /// as Wood, has no effect on what Of returns.
    /// </summary>
    private static Dictionary<ResourceType, (Model, Vector3)> ReadGoods()
    {
        var goods = new Dictionary<ResourceType, (Model, Vector3)>();
        foreach (var method in MarkedMethods.In(typeof(PackModels).Assembly, typeof(PackOfAttribute)))
        {
            var pack = method.GetCustomAttribute<PackOfAttribute>()!;
            var model = ModelRecipe.Make($"pack-{pack.Type}", method.CreateDelegate<Action<ModelKit>>(), Fine);
            goods.Add(pack.Type, (model, pack.Size));
        }
        return goods;
    }

    /// <summary>
    /// The end boards are 0.4 high against 0.36 for the box, so they rise 4 cm above it.
    /// </summary>
    private static void Crate(ModelKit kit, Finish wood)
    {
        kit.Block(Vector3.Zero, new(0.6f, 0.36f, 0.48f), wood, 0.01f);
        foreach (var _ in kit.BothSides())
            kit.Box(new(0.3f, 0.2f, 0), new(0.03f, 0.4f, 0.5f), wood.Darker(0.85f), 0.006f);
    }

    private static Model Make(string name, Action<ModelKit> build) => ModelRecipe.Make("pack-" + name, build, Small);
}
