namespace Quarnby.Content;

// Windows over the game, and what only they have.
public static partial class Elements
{
    public const float HeaderHeight = 96;

    /// <summary>Gives a panel its window, hidden. What comes back joins the screen: <c>return ui.Around(Window(…));</c></summary>
    public static Rectangle Around(this WindowPanel panel, WindowFrame window)
    {
        panel.window = window.Hidden();
        return panel.Node.Rect.Fill().Holding(window);
    }

    /// <summary>
    /// A window with its header, over the dimmed game. Escape, the cross and a click beside the window press its close button.
    /// The body gets all the room below the header.
    /// </summary>
    public static WindowFrame Window(
        string icon,
        string titleKey,
        Component body,
        float width = 1640,
        float height = 968,
        params ReadOnlySpan<Component?> header
    )
    {
        var close = IconButton("cross").Named("Close");
        var title = Words(titleKey, 42, weight: FontWeight.Bold).Named("Title").Grow();
        var top = Row(12, Icon(icon, 40, Theme.Gold), title).Holding(header).Holding(close).Padded(new(28, 0, 20, 0));
        var card = Area(body.Fill(new(0, HeaderHeight, 0, 0)), AlongTop(top.Named("Header").On(Theme.Header)))
            .Size(width, height)
            .At(Anchor.Centre)
            .OnWindow()
            .With(static (Mask mask) => mask.ShowsImage = true);
        return Framed(card.Softly(), title, close).Dimming().But(frame => frame.body = body.Node.Rect);
    }

    /// <summary>A question with two answers. The harmless one is neutral, stands left, and is the close button.</summary>
    /// <param name="details">Between the text and the answers.</param>
    public static WindowFrame Dialog(Label title, Label text, Button no, Button yes, params ReadOnlySpan<Component?> details)
    {
        title.FontSize = 30;
        title.Weight = FontWeight.Bold;
        text.Wraps = true;
        var answers = Row(16, no.Grow(), yes.Grow());
        var card = Column(20, title, text).Holding(details).Holding(answers).Padded(32).Width(640).At(Anchor.Centre).OnWindow();
        return Framed(card.Softly(), title, no)
            .Dimming()
            .StartingAt(yes.Node.Get<ButtonLook>()?.Style == ButtonStyle.Danger ? no : yes)
            .But(static frame => frame.startsKeys = true);
    }

    /// <summary>Makes a window of a card of any shape, which leaves the game around it in sight.</summary>
    public static WindowFrame Framed(Component card, Label title, Button close)
    {
        var root = Area(card).Named("Root").Fill().Node;
        var frame = root.Add<WindowFrame>();
        frame.modal = root.Add<Modal>(modal => modal.CloseButton = close);
        frame.group = root.Add<AlphaGroup>();
        frame.card = card.Node.Rect;
        frame.title = title;
        frame.closeButton = close;
        return frame;
    }

    /// <summary>Puts a second card at the window's side.</summary>
    public static WindowFrame Beside(this WindowFrame frame, Component card)
    {
        frame.card.Node.Get<LayoutItem>()!.IsFree = false;
        return frame.Holding(Row(20, frame.card, card).At(Anchor.Centre));
    }

    /// <summary>Leaves only a dim picture of the game around the card.</summary>
    public static WindowFrame Dimming(this WindowFrame frame, bool closesBeside = true)
    {
        frame.On(Theme.Dim).With(static (HidesWorld hides) => hides.LeavesPicture = true);
        return closesBeside ? frame.ClosedBeside() : frame;
    }

    /// <summary>A click on the ground around the card closes the window.</summary>
    public static WindowFrame ClosedBeside(this WindowFrame frame) => frame.With((ClosesOnTap tap) => tap.Window = frame.modal);

    /// <summary>The keys that open the window close it too.</summary>
    public static WindowFrame ClosedBy(this WindowFrame frame, params Key[] keys) => frame.But(f => f.modal.OwnKeys = keys);

    /// <summary>For a window whose main control isn't its first.</summary>
    public static WindowFrame StartingAt(this WindowFrame frame, Control start) => frame.But(f => f.start = start);

    /// <summary>The ground of a window's card.</summary>
    public static T OnWindow<T>(this T card)
        where T : Component =>
        card.Named("Window").On(Theme.Panel.WithAlpha(1), Theme.Corners.Window, static ground => ground.Shadow = Theme.WindowShadow);

    /// <summary>It comes up instead of just being there, and shrinks where the screen is too small.</summary>
    public static T Softly<T>(this T card)
        where T : Component =>
        card.With(static (AlphaGroup _) => { })
            .With(static (PanelWidthFitter fitter) => fitter.screenPadding = 20)
            .With(static (OpensSoftly _) => { });

    /// <summary>Makes a timed message of a strip with a label in it.</summary>
    public static TimedMessage Timed(this Component strip, Label text) => strip.Hidden().Add<TimedMessage>(message => message.text = text);

    /// <summary>A timed message that looks like the toast of the HUD; the window holds it.</summary>
    public static TimedMessage ToastMessage() => HudLayout.Toast(out var text).Timed(text);

    /// <summary>Makes tabs of the buttons in a row or column: <c>Tabs(Column(8, Tab(…), Tab(…)), firstPage, secondPage)</c>.</summary>
    public static TabBar Tabs(Layout buttons, params IEnumerable<Component> pages) =>
        TabsToCome(buttons)
            .But(bar => bar.tabs = buttons.Node.GetAllInChildren<Button>(evenInactive: true))
            .But(bar => bar.pages = [.. pages.Select(static page => page.Node)]);

    /// <summary>For tabs that are added while the game runs.</summary>
    public static TabBar TabsToCome(Layout buttons) =>
        buttons.Add<TabBar>(bar =>
        {
            bar.backCap = PadCap(Key.GamepadLeftShoulder).At(Anchor.TopLeft, -6, -10).Node;
            // On the upper right corner of a tab in a column sits the count of what waits there.
            bar.onCap = PadCap(Key.GamepadRightShoulder).At(buttons is Column ? Anchor.BottomRight : Anchor.TopRight, -6, -10).Node;
            buttons.Node.Rect.Holding(bar.backCap.Rect, bar.onCap.Rect);
        });

    public static Button Tab(string icon, string key) =>
        Pressable(
            Row(12, Icon(icon, 32), Words(key, 22, weight: FontWeight.SemiBold).Grow()).Padded(new(16, 0)).Size(228, 72).Named("Tab"),
            ButtonStyle.Neutral
        );

    /// <summary>Lets − and + and the triggers press the two buttons of an amount.</summary>
    public static T WithAmountKeys<T>(this T element, Button less, Button more)
        where T : Component
    {
        NameTriggers(less, more);
        return element.With((AmountKeys keys) => (keys.less, keys.more) = (less, more));
    }

    public static void NameTriggers(Button left, Button right)
    {
        left.Holding(PadCap(InputAxis.GamepadLeftTrigger).At(Anchor.TopRight, -6, -10));
        right.Holding(PadCap(InputAxis.GamepadRightTrigger).At(Anchor.TopRight, -6, -10));
    }

    /// <summary>Lets Y and N answer a card that came unasked, and puts their caps on its buttons.</summary>
    public static T WithCardKeys<T>(this T card, Button? yes, Button no)
        where T : Component =>
        card.With(
            (CardKeys keys) =>
            {
                (keys.yes, keys.no) = (yes, no);
                keys.yesCap = yes is null ? null : CapOn(yes, Key.Y);
                keys.noCap = CapOn(no, Key.N);
            }
        );

    /// <summary>The card lies over the windows, and can be answered there. Comes after its keys.</summary>
    public static T WithGrip<T>(this T card, Button harmless, Button yes)
        where T : Layout
    {
        var cap = KeyCap(KeyNames.Of(Key.GamepadSelect)).At(Anchor.TopRight, -6, -10).Hidden();
        var isDangerous = yes.Get<ButtonLook>()?.Style == ButtonStyle.Danger;
        card.Holding(cap).With((CardGrip grip) => (grip.start, grip.cap) = (isDangerous ? harmless : yes, cap.Node));
        card.Get<CardKeys>()!.grip = card.Get<CardGrip>();
        return card;
    }

    private static Node CapOn(Button button, Key key)
    {
        var cap = KeyCap(key).At(Anchor.TopRight, -6, -10);
        button.Holding(cap);
        return cap.Node;
    }

    private static Row AlongTop(Row header)
    {
        var rect = header.Node.Rect;
        (rect.FitsWidth, rect.FitsHeight) = (false, false);
        (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (new(0, 1), Vector2.One, new(0.5f, 1));
        rect.ExtraSize = new(0, HeaderHeight);
        return header;
    }
}
