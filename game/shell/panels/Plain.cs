namespace Quarnby;

/// <summary>The parts of a form that is built in code, for a scene without the layout.</summary>
internal static class Plain
{
    /// <summary>From the parent's top left corner, rightward and downward.</summary>
    public static T Place<T>(this T element, float x, float y, float width, float height)
        where T : Component => element.At(Anchor.TopLeft, x, y).Size(width, height);

    public static Image Plate(string name, Node? parent, Color color) => PartyUiBuild.CreateImage(name, parent, color, raycast: false);

    /// <summary>Unseen until it has a picture.</summary>
    public static Image Icon(Node parent) =>
        Plate("Icon", parent, Color.White).But(static icon => (icon.KeepsAspect, icon.IsEnabled) = (true, false));

    /// <summary>One line, which shrinks before it is cut off.</summary>
    public static Label Text(string name, Node parent, float size, Color color, Anchor align = Anchor.Left, Font? font = null) =>
        PartyUiBuild.CreateText(name, parent, size, color, align, font ?? PartyUiBuild.Font).But(text => text.MinFontSize = size * 0.67f);

    public static Label Wrapping(this Label text) => text.But(static label => label.Wraps = true);

    public static Label Bold(this Label text) => text.But(static label => label.Weight = FontWeight.Bold);

    public static Label AsHeading(this Label text) => text.Bold().But(static label => label.IsUpperCase = true);

    public static Label Saying(this Label text, string key) => text.But(label => LocalizedText.Attach(label, key));

    /// <summary>It lies over the fills that the track has already.</summary>
    public static Image FillOf(Image track, string name, Color color) =>
        Plate(name, track.Node, color).Fill().But(static fill => (fill.FillKind, fill.FillAmount) = (ImageFill.Bar, 0));

    public static Button Button(string name, Node parent, Color color, float size, out Label label, string text = "")
    {
        var button = PartyUiBuild.CreateButton(name, parent, color, text, size, PartyUiBuild.Font, out _, out label);
        label.MinFontSize = size * 0.67f;
        return button;
    }

    /// <summary>Builds a form and puts it in front of the HUD; without one there is none, and the warning says so.</summary>
    public static T? OnHud<T>(string name, Action<T> build, string? warning = null)
        where T : Component, new()
    {
        if (PartyUiBuild.ResolveFrontCanvas() is not { } hud)
        {
            if (warning is not null)
                Log.Warning(warning);
            return null;
        }
        var ui = new Node(name).Add<T>();
        build(ui);
        ui.Node.SetParent(hud.Node, keepPlace: false);
        return ui;
    }

    /// <summary>Gives a panel a hidden window with title and cross over the dimmed game, and returns the window's card.</summary>
    public static Node Window(WindowPanel panel, float width, float height)
    {
        var root = PartyUiBuild.CreateImage("Dim", panel.Node.Rect.Fill().Node, PartyUiBuild.DimColor, raycast: true).Fill().Hidden().Node;
        var card = PartyUiBuild
            .CreateImage("Card", root, PartyUiBuild.PanelColor, raycast: true)
            .At(Anchor.Centre)
            .Size(width, height)
            .Node;
        card.Add<PanelWidthFitter>();
        var frame = panel.window = root.Add<WindowFrame>();
        frame.title = Text("Title", card, 36, PartyUiBuild.TextMain).Bold().Place(30, 22, width - 140, 60);
        frame.closeButton = Button("Close", card, PartyUiBuild.ButtonNeutral, 36, out _, "X").Place(width - 88, 16, 72, 72);
        frame.modal = root.Add<Modal>(modal => modal.CloseButton = frame.closeButton);
        frame.group = root.Add<AlphaGroup>();
        frame.card = card.Rect;
        root.Add<ClosesOnTap>(tap => tap.Window = frame.modal);
        return card;
    }

    /// <summary>Makes a scrolling list of an area, and returns the parent of its rows.</summary>
    public static Node List(Node view, float spacing)
    {
        view.Add<Mask>();
        var content = PartyUiBuild.CreateRect("Content", view);
        PartyUiBuild.TopStrip(content, 0);
        PartyUiBuild.MakeVerticalList(content, spacing, 0);
        content.FitsHeight = true;
        view.Add<ScrollView>(scroll => scroll.Content = content);
        return content.Node;
    }
}
