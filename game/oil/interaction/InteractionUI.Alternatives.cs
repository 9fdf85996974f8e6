/*
 * Builds button parts in code: an icon for a button, and a smaller second button copied from a
 * row's main one. CreateAlternative copies the node, then uses Counterpart to find the caption and
 * icon inside the copy, and HangBelow moves the caption under it.
 */
namespace Quarnby;

// Makes what a layout leaves out.
public sealed partial class InteractionUI
{
    private const float IconSize = 84;
    private static readonly Vector2 CaptionSize = new(320, 90);

    public float altScale = 0.7f;
    public float altCaptionFontSize = 34;

    public static Image CreateIcon(Node button)
    {
        var node = new Node("Icon", button) { Layer = button.Layer, IsActive = false };
        node.Rect.ExtraSize = new(IconSize);
        return node.Add<Image>(static icon => (icon.KeepsAspect, icon.CatchesTaps) = (true, false));
    }

    /// <summary>A smaller copy of a row's main button, with its caption below.</summary>
    private ButtonView CreateAlternative(ButtonView main, string name)
    {
        // Without a button or a row to put the copy in, the view stays empty instead of failing.
        if (main.Button is not { } original || original.Node.Parent is not { } row)
            return new(null, null, null);
        var copy = original.Node.CopyAsTemplate(name);
        copy.IsActive = false;
        // The caption is written by code here, so no component that localizes it may stay on the
        // copy.
        foreach (var text in copy.GetAllInChildren<LocalizedText>(evenInactive: true))
            text.Destroy();
        copy.SetParent(row, keepPlace: false);
        copy.SiblingIndex = original.Node.SiblingIndex + 1;
        // The scale covers the caption too: at 0.7 under a main button of scale 1, font size 34
        // shows at about 24.
        copy.Rect.Scale = original.Node.Rect.Scale * altScale;
        var button = copy.Get<Button>()!;
        var caption = Counterpart(main.Text, original.Node, copy);
        if (caption is not null)
            HangBelow(caption, copy);
        return new(button, caption, Counterpart(main.Icon, original.Node, copy));
    }

    private void HangBelow(Label caption, Node button)
    {
        // Must come before the move, while the parent is still the caption's old background, which
        // would otherwise stay behind empty.
        if (caption.Node.Parent is { } ground && ground != button)
            ground.IsActive = false;
        caption.Node.SetParent(button, keepPlace: false);
        // The caption's top middle is pinned to the button's bottom middle, so it hangs below the
        // edge at any button height.
        var rect = caption.Node.Rect;
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (new(0.5f, 0), new(0.5f, 0), new(0.5f, 1));
        rect.Position = default;
        rect.ExtraSize = CaptionSize;
        rect.FitsWidth = false;
        rect.FitsHeight = false;
        caption.FontSize = altCaptionFontSize;
        caption.Align = TextAlign.Centre;
        caption.HeightAlign = TextHeightAlign.Top;
        caption.Wraps = true;
        (caption.CatchesTaps, caption.Text) = (false, "");
    }

    /// <summary>What sits at the same place of the copy.</summary>
    private static T? Counterpart<T>(T? original, Node from, Node to)
        where T : Component
    {
        if (original is null)
            return null;
        var path = new List<int>();
        // Climbs from the component to the root, noting the place among siblings. The first child
        // of the button's third child gives 0, 2, which the loop below reads backwards: 2, then 0.
        for (var node = original.Node; node != from; node = node.Parent!)
        {
            // The top was reached without meeting the root, so the component lies outside the
            // button and has no counterpart.
            if (node.Parent is null)
                return null;
            path.Add(node.SiblingIndex);
        }
        for (var i = path.Count - 1; i >= 0; i--)
        {
            if (path[i] >= to.ChildCount)
                return null;
            to = to.Child(path[i]);
        }
        return to.Get<T>();
    }
}
