/*
 * Shows the digging of the local player's dog. Started makes the sand emitter and subscribes to
 * two events: the animator's, which leads to Scrape, and the pet manager's find, which leads to
 * ThrowFind. Both use Show to put a model into the scene at the paws.
 */
namespace Quarnby.Content;

/// <summary>The sand that a digging dog throws, the heap it leaves, and the find that jumps out of it.</summary>
public sealed class DigEffects : Component
{
    private const float HeapSeconds = 25,
        JumpSeconds = 1.1f;

    private static readonly Finish Sand = Finish.Of("#B8955F", 0.05f),
        Gold = Finish.Of("#F2C23D", 0.8f) with { Glow = 0.4f };
    private static readonly Model Heap = ModelRecipe.Make("dog's heap", BuildHeap, Baking.Floating),
        Coin = ModelRecipe.Make("dog's coin", static kit => kit.Ball(default, new Vector3(0.16f, 0.16f, 0.035f), Gold), Baking.Floating),
        Ingot = ModelRecipe.Make(
            "dog's ingot",
            static kit => kit.Tapered(default, new(0.4f, 0.13f, 0.2f), new(0.75f), Gold),
            Baking.Floating
        );

    private PetFollower _dog = null!;
    private ParticleEmitter _sand = null!;
    /// <summary>
    /// The heap last thrown up. It may have been destroyed since, so test it through Live.
    /// </summary>
    private Node? _heap;

    private Vector3 Paws => Node.ToWorld(new(0, 0, 0.45f));

    protected override void Started()
    {
        // Stops where nothing is drawn, where there is no follower and for dogs of others. The
        // fields above then stay unset, which is harmless to the handlers because they are
        // subscribed further down.
        if (!GraphicsSettings.CanDraw || (_dog = Get<PetFollower>()!) is not { IsLocal: true })
            return;
        // The emitter is off by itself; grains come from the bursts in Scrape.
        _sand = new Node("Sand", Node) { LocalPosition = new(0, 0.12f, 0.2f), LocalAngles = new(-55, 0, 0) }.Add<ParticleEmitter>(
            static sand =>
            {
                (sand.Life, sand.Size, sand.Growth) = (0.7f, 0.07f, 1.6f);
                (sand.Speed, sand.Spread, sand.Gravity) = (3.6f, 22, 0.8f);
                (sand.Color, sand.Drift, sand.IsEmitting) = (Sand.Color, 0, false);
            }
        );
        Listen(_dog.animator?.Happened, Scrape);
        Listen(PetManager.Instance?.OnTreasureFound, ThrowFind);
    }

    private void Scrape(string what, float weight)
    {
        if (what != "Dirt")
            return;
        _sand.Emit(12);
        // One heap at a time: further scrapes throw sand, and a new heap comes once the old one is
        // gone after 25 seconds.
        if (_heap.Live is not null)
            return;
        _heap = Show("Heap", Heap);
        _heap.LocalScale = new(0.3f);
        _heap.ScaleTo(Vector3.One, 2);
        _heap.Destroy(HeapSeconds);
    }

    private void ThrowFind(bool isGems)
    {
        var find = Show("Find", isGems ? Ingot : Coin);
        // Jumps to one above the follower's target, or above the paws when it has none. Jump, spin
        // and removal share JumpSeconds, so the find vanishes as it lands, after 900 degrees or
        // two and a half turns.
        find.JumpTo((_dog.Target?.Position ?? Paws) + Vector3.UnitY, 2, JumpSeconds);
        Tween.Start(find, "spin", 0, 900, JumpSeconds, degrees => find.Rotation = Maths.Yaw(degrees));
        find.Destroy(JumpSeconds);
    }

    private Node Show(string name, Model model)
    {
        // Added to the scene and not to the dog, so that the thing stays where it is when the dog
        // walks on.
        var thing = Node.Scene!.Add(name);
        thing.SetPlace(Paws, Node.Rotation);
        thing.Add<ModelRenderer>(renderer => renderer.Model = model);
        return thing;
    }

    private static void BuildHeap(ModelKit kit)
    {
        kit.Ball(default, new Vector3(0.26f, 0.035f, 0.26f), Sand.Darker(0.45f), 4);
        // Seven lumps in a ring around the dark middle, with heights of 0.07, 0.095 and 0.12 in
        // rotation, so the rim looks uneven.
        foreach (var i in kit.Round(7))
            kit.Ball(new(0, 0, 0.3f), new Vector3(0.17f, 0.07f + (i % 3 * 0.025f), 0.12f), Sand, 4, 0.2f, i);
    }
}
