/*
 * Lays out the demo's overlay: a panel at the top left with the figures and the keys, and a row of
 * buttons at the bottom that call the example's methods. AddTo builds it all on one canvas and
 * returns the empty figures label, for others to write into.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The demo's lines and buttons. They are for developers, and not translated.</summary>
internal static class RendererDemoLayout
{
    /// <summary>
    /// Only a text. The keys themselves are read in RendererDemoControls.TakeKeys, so a change
    /// there has to be made here by hand.
    /// </summary>
    private const string Keys =
        "Space stop   M wave mode   + − amplitude   C copy a barrel   O occlusion   T instances or nodes   click fell   right click plant";

    /// <summary>Answers the line for the figures.</summary>
    public static Label AddTo(Scene scene, KelvaneRegistererExample example)
    {
        var status = Text("", 22, weight: FontWeight.SemiBold).Named("Status");
        var lines = Column(6, status, Text(Keys, 20)).Padded(new(18, 12)).OnGlass().At(Anchor.TopLeft, 20, 20);
        var buttons = Row(
            8,
            Press("Grid chunk", () => example.CreateGridChunk()),
            Press("Empty chunk", () => example.CreateEmptyChunk()),
            ForLastChunk("Delete", example.DeleteChunk),
            ForLastChunk("Add one", example.AddRandomInstance),
            ForLastChunk("Remove one", example.RemoveRandomInstance),
            ForLastChunk("Paint", example.RandomizeColors),
            ForLastChunk("Scatter", example.ScatterInstances),
            ForLastChunk("Resize", example.RandomizeScales),
            Press("Shut down", example.ManualShutdown),
            Press("Register", example.ManualInitialize)
        );
        scene.Add("Canvas").Add<Canvas>().Holding(Area(lines, buttons.Padded(new(10, 10)).OnGlass().At(Anchor.Bottom, 0, 20)).Fill());
        return status;

        // ChunkCount is read at the click, not when the button is made, so the action meets the
        // chunk that is last by then: with 3 chunks it gets index 2, and after a Delete index 1.
        Button ForLastChunk(string text, Action<int> action) => Press(text, () => action(example.ChunkCount - 1));
    }

    private static Button Press(string text, Action action)
    {
        var button = Button(ButtonStyle.Neutral, 56, Text(text));
        // Join adds the action to those the click already has.
        button.Clicked.Join(action);
        return button;
    }
}
