/*
 * Builds the belt and what goes with it: housing, slats, work lamp, apron and end signs. The
 * builders derive their measures from the constants at the top, so a longer belt is made there.
 * Belt holds the fixed parts; Slats and WorkLamp are models of their own, so they can be moved or
 * shown apart from it. Housing draws into the kit of a machine, while its solid belongs to Belt.
 */
namespace Quarnby.Content;

/// <summary>The belt that all machines share. It runs along x, and the process point is at the origin.</summary>
internal static class ConveyorModel
{
    /// <summary>
    /// Start and End are the middles of the places for goods; the belt itself goes on for 0.75 m
    /// past both, from -3.75 to 9.15.
    /// </summary>
    public const float Start = -3,
        End = 8.4f,
        Height = 0.9f,
        SlatPitch = 0.3f;

    /// <summary>Half the length of the housing in which packs vanish and appear.</summary>
    public const float Hood = 0.75f;

    private const float Width = 0.8f,
        From = Start - 0.75f,
        To = End + 0.75f,
        Length = To - From,
        Middle = (From + To) / 2,
        BoardHeight = 1.95f,
        BoardBehind = -0.62f;

    public static readonly Vector3 WorkLampAt = new(1.05f, 2.1f, -0.55f);

    private static readonly Finish In = Palette.Yellow,
        Out = Finish.Of("#3E8E5A", 0.35f);

    /// <summary>
    /// The second solid is for the housing, which BuildBelt does not draw; a machine does so with
    /// Housing.
    /// </summary>
    public static readonly Prop Belt = new(
        ModelRecipe.Make("conveyor", BuildBelt, new() { Reach = 0.8f, DropShare = 0.6f }),
        Prop.Standing(Middle, 0, Length, Height, Width + 0.2f),
        Prop.Upright(2 * Hood, 1.7f, 1.3f)
    );

    public static readonly Model Slats = ModelRecipe.Make("conveyor slats", BuildSlats, Baking.Floating with { Reach = 0.02f, Levels = 1 });

    /// <summary>
    /// A little larger than the dark ball that BuildBelt puts at WorkLampAt, 0.125 against 0.11, so
    /// it covers that one when shown there.
    /// </summary>
    public static readonly Model WorkLamp = ModelRecipe.Make(
        "work lamp",
        static kit => kit.Ball(default, 0.125f, Finish.Of("#FFB23E") with { Glow = 1 }),
        Baking.Floating with
        {
            Levels = 1,
        }
    );

    /// <summary>The concrete under the machine, and the lane before it.</summary>
    public static readonly Prop Apron = new(
        ModelRecipe.Make("machine apron", BuildApron, Baking.Floating with { Levels = 1, LongestEdge = 8 })
    )
    {
        Layer = "Buildings",
        CastsShadow = false,
    };

    /// <summary>Each end says what is laid down or taken there.</summary>
    public static Sign[] SignsFor(WorkstationRecipe recipe) => [EndSign(recipe.PrimaryInput, Start), EndSign(recipe.outputResource, End)];

    /// <summary>The housing over the process point, with rubber flaps at both ends.</summary>
    public static void Housing(ModelKit kit, Finish finish)
    {
        kit.Box(new(0, 1.56f, 0), new(2 * Hood, 0.16f, 1.3f), finish, 0.03f);
        foreach (var z in (float[])[-0.56f, 0.56f])
            kit.Block(new(0, 0, z), new(2 * Hood, 1.5f, 0.18f), finish, 0.03f);
        // Five strips at both ends hang from 1.49 down to 0.95 m, just over the belt at 0.9.
        // Neighbours differ in shade, so they read as separate flaps.
        foreach (var _ in kit.BothSides())
        foreach (var strip in kit.Row(5, new(0, 0, 0.185f)))
            kit.Box(new(Hood - 0.06f, 1.22f, -0.37f), new(0.02f, 0.54f, 0.17f), Palette.Rubber.Darker(1 + (strip % 2 * 0.3f)), 0);
        foreach (var stripe in kit.Row(8, new(0.175f, 0, 0)))
            kit.Box(new(-0.61f, 0.22f, 0.655f), new(0.175f, 0.2f, 0.012f), (stripe % 2 == 0 ? Palette.Yellow : Palette.DarkSteel).Flat, 0);
    }

    /// <summary>
    /// The key is the name of the enum member in lower case, so renaming a resource changes its
    /// key. The invariant form keeps the key the same in cultures with other rules for the letter
    /// I.
    /// </summary>
    private static Sign EndSign(ResourceType type, float x) =>
        new("res_" + type.ToString().ToLowerInvariant(), new(x, BoardHeight, BoardBehind + 0.05f), 1.25f, 0.36f);

    private static void BuildBelt(ModelKit kit)
    {
        kit.Box(new(Middle, Height - 0.06f, 0), new(Length, 0.12f, Width), Palette.Rubber, 0);
        foreach (var z in (float[])[-1, 1])
        {
            var side = z * ((Width / 2) + 0.04f);
            kit.Box(new(Middle, Height - 0.07f, side), new(Length, 0.22f, 0.08f), Palette.Steel, 0.01f);
            // Eight legs have seven gaps between them, and the first and last stand 0.3 m from the
            // belt's ends.
            foreach (var _ in kit.Row(8, new((Length - 0.6f) / 7, 0, 0)))
                kit.Block(new(From + 0.3f, 0, side), new(0.09f, Height - 0.15f, 0.09f), Palette.DarkSteel, 0);
            kit.Box(new(Middle, 0.3f, side), new(Length - 0.6f, 0.06f, 0.05f), Palette.DarkSteel, 0);
        }
        foreach (var _ in kit.Row(21, new(0.6f, 0, 0)))
            kit.Cylinder(new(From + 0.45f, Height - 0.08f, -0.5f), new(From + 0.45f, Height - 0.08f, 0.5f), 0.04f, Palette.DarkSteel, 6, 0);
        BeltEnd(kit, From + 0.17f, Start, In);
        BeltEnd(kit, To - 0.17f, End, Out);
        kit.Cylinder(WorkLampAt with { Y = 0 }, WorkLampAt, 0.03f, Palette.DarkSteel, 6, 0);
        kit.Ball(WorkLampAt, 0.11f, Finish.Of("#8A5A22", 0.6f));
    }

    /// <summary>A cap that hides where the slats come and go, and the board for the sign.</summary>
    private static void BeltEnd(ModelKit kit, float cap, float board, Finish finish)
    {
        kit.Box(new(cap, Height - 0.06f, 0), new(0.42f, 0.34f, Width + 0.26f), finish, 0.05f);
        kit.Box(new(board, BoardHeight, BoardBehind), new(1.5f, 0.58f, 0.05f), finish, 0.015f);
        kit.Box(new(board, BoardHeight, BoardBehind + 0.025f), new(1.38f, 0.46f, 0.02f), Palette.DarkSteel.Flat, 0);
        foreach (var x in (float[])[-0.55f, 0.55f])
            kit.Block(new(board + x, 0, BoardBehind - 0.04f), new(0.06f, BoardHeight, 0.06f), Palette.DarkSteel, 0);
    }

    private static void BuildSlats(ModelKit kit)
    {
        // (12.9 - 0.2) / 0.3 is cut to 42 slats, from x -3.7 to 8.6. The pattern repeats after one
        // SlatPitch. Within a shift of that length the first slat stays under the cap at the
        // start, and the last slides under the one at the end, so a jump back by one pitch is not
        // seen.
        foreach (var _ in kit.Row((int)((Length - 0.2f) / SlatPitch), new(SlatPitch, 0, 0)))
            kit.Box(new(From + 0.05f, Height + 0.008f, 0), new(0.05f, 0.016f, Width - 0.04f), Finish.Of("#55585C").Flat, 0);
    }

    private static void BuildApron(ModelKit kit)
    {
        const float top = 0.04f,
            lane = 5;
        // The slab ends at z 2.5, where the lane begins, and the lane lies 1 cm lower.
        kit.Box(new(Middle, top - 0.25f, -4.5f), new(27, 0.5f, 14), Palette.Concrete.Flat, 0);
        kit.Box(new(Middle, top - 0.26f, lane), new(40, 0.5f, 5), Finish.Of("#6A6965").Flat, 0);
        foreach (var (x, finish) in ((float, Finish)[])[(Start, In), (End, Out)])
        {
            // The concrete lies 6 mm over the colour and is smaller, which leaves a coloured
            // border of 15 cm.
            kit.Box(new(x, top, 1.45f), new(1.9f, 0.012f, 1.6f), finish.Flat with { Gloss = 0.1f }, 0);
            kit.Box(new(x, top + 0.006f, 1.45f), new(1.6f, 0.012f, 1.3f), Palette.Concrete.Flat, 0);
        }
        foreach (var _ in kit.Row(13, new(3, 0, 0)))
        foreach (var z in (float[])[-2.25f, 2.25f])
            kit.Box(new(Middle - 18, top, lane + z), new(1.7f, 0.012f, 0.14f), Palette.Cream.Flat with { Gloss = 0.1f }, 0);
    }
}
