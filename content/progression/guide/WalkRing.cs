/*
 * Keeps a ring under its node during the guide's WalkToPoint step, making it anew or removing it
 * whenever the step changes.
 */
namespace Quarnby.Content;

/// <summary>A ring on the ground, while the guide asks the player to walk there.</summary>
internal sealed class WalkRing : Component
{
    private static readonly Model Ring = ModelRecipe.Make("guide ring", Build, Baking.Floating with { Levels = 1 });

    private Node? _ring;

    protected override void Created() => Listen(FtueManager.OnStepChanged, Show);

    private void Show()
    {
        // Before the check, so that leaving the step removes the ring and a repeated event doesn't
        // leave two.
        _ring.Live?.Destroy();
        if (FtueManager.Instance is not { CurrentStep: FtueManager.Step.WalkToPoint })
            return;
        _ring = RigTemplate.Part(Node, "Ring", Ring, new(0, 0.02f, 0));
        _ring.Get<ModelRenderer>()!.But(static ring => (ring.Glow, ring.CastsShadow) = (1, false));
    }

    /// <summary>
    /// The pairs are radius and height: a band from 1.5 to 1.7, 0.1 high and open below.
    /// </summary>
    private static void Build(ModelKit kit) =>
        kit.Lathe(Palette.Yellow.Flat with { Glow = 0.6f }, 40, (1.7f, 0), (1.7f, 0.1f), (1.5f, 0.1f), (1.5f, 0));
}
