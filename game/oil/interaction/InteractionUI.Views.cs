/*
 * Draws the four buttons from the sources their views hold and keeps them in place. Frame calls
 * ApplyVehicleRaise first, then RefreshViews when ResolveSources returns true or, with a row in
 * use, the refresh interval is over. RefreshViews lets each ButtonView describe its source, then
 * sets keys and accents. Arrange places the others starting from the lower main button, so
 * whatever moves that one has to call it again.
 */
namespace Quarnby;

// What the buttons look like and where they are.
public sealed partial class InteractionUI
{
    private const float MovesFrom = 0.1f;

    public bool stackSecondaryAbovePrimary = true;
    public float secondaryStackSpacing = 18;
    public float altSpacing = -6;

    /// <summary>Width by height below which the lower row makes room for the controls of a driver.</summary>
    public float narrowAspectThreshold = 1.7f;
    public float narrowVehicleRaiseY = 150;

    /// <summary>While the lower row is away, its keys serve the upper one.</summary>
    public ButtonKey? primaryKey,
        secondaryKey;

    /// <summary>Set off what to press next: the action of the uppermost row, if it can be done now.</summary>
    public Node? primaryAccent,
        secondaryAccent;

    /// <summary>
    /// The lower button's position as Created found it. A raise is added to this and not to the
    /// current position, so raises can't pile up.
    /// </summary>
    private Vector2? _basePosition;
    private float _appliedRaise;

    private sealed class ButtonView(Button? button, Label? text, Image? icon)
    {
        public Button? Button => button;
        public Label? Text => text;
        public Image? Icon => icon;
        public Source Source { get; private set; }
        public bool IsShown { get; private set; }
        public bool IsBlocked { get; private set; }
        /// <summary>
        /// A view that has lost its source but is still shown isn't idle, so Frame goes on to the
        /// refresh that hides it.
        /// </summary>
        public bool IsIdle => Source.Kind == SourceKind.None && !IsShown;

        public bool Set(Source source)
        {
            if (Source == source)
                return false;
            Source = source;
            button.Live?.Subject = source.Thing;
            return true;
        }

        public void Refresh(bool isAllowed)
        {
            InteractionIcon symbol = default;
            Sprite? picture = null;
            var caption = "";
            // Describe comes last, so it is asked only for a living button that is allowed and has
            // a source.
            IsShown =
                isAllowed
                && button.Live is not null
                && Source.Kind != SourceKind.None
                && Source.Describe(out caption, out symbol, out picture);
            if (button.Live is { } one)
                one.Node.IsActive = IsShown;
            if (!IsShown)
                return;
            IsBlocked = symbol is InteractionIcon.Blocked or InteractionIcon.Locked;
            if (text.Live is { } label)
                label.Text = caption;
            ShowIcon(symbol, picture);
        }

        private void ShowIcon(InteractionIcon symbol, Sprite? picture)
        {
            if (icon.Live is not { } image)
                return;
            var tint = Color.White;
            // A picture from the source wins and stays white; without one the catalogue gives
            // picture and tint for the symbol. With neither, the icon is switched off.
            if (picture is null)
                InteractionIconCatalog.Instance.TryGet(symbol, out picture, out tint);
            image.Node.IsActive = picture is not null;
            if (picture is not null)
                (image.Sprite, image.Color) = (picture, tint);
        }

        /// <summary>
        /// The "or" belongs to the pattern, so IsShown and the test of the class apply to both
        /// kinds.
        /// </summary>
        public bool ShowsObject<T>()
            where T : class =>
            IsShown && Source.Kind is SourceKind.Interactable or SourceKind.MultiPrimary && Source.Interactable.Live is T;

        public bool ShowsOfferOf<T>()
            where T : class => IsShown && Source.Kind == SourceKind.Offer && Source.Offer!.Owner is T;
    }

    private void RefreshViews()
    {
        _bottom.Refresh(isAllowed: true);
        // The main button goes first, because its fresh IsShown decides whether the second one may
        // appear.
        _bottomAlt.Refresh(_bottom.IsShown);
        _top.Refresh(isAllowed: true);
        _topAlt.Refresh(_top.IsShown);
        secondaryKey?.StandInFor(_bottom.IsShown ? null : primaryKey);
        if (primaryAccent is not null)
            primaryAccent.IsActive = !_top.IsShown && !_bottom.IsBlocked;
        if (secondaryAccent is not null)
            secondaryAccent.IsActive = !_top.IsBlocked;
        Arrange();
        var isAnyShown = _bottom.IsShown || _top.IsShown;
        if (rootPanel is not null)
            rootPanel.IsActive = isAnyShown;
        if (isAnyShown && hintText is { Text.Length: > 0 })
            hintText.Text = "";
    }

    private void Arrange()
    {
        // Rows come before second buttons: _topAlt takes its place from _top, which StackRows may
        // just have moved.
        if (_top.IsShown)
            StackRows();
        if (_bottomAlt.IsShown)
            PlaceBeside(_bottom, _bottomAlt);
        if (_topAlt.IsShown)
            PlaceBeside(_top, _topAlt);
    }

    private void StackRows()
    {
        if (!stackSecondaryAbovePrimary || RectsOf(_bottom, _top) is not var (lower, upper))
            return;
        Follow(upper, lower, lower.Position + new Vector2(0, secondaryStackSpacing + (lower.Size.Y * lower.Scale.Y)));
    }

    private void PlaceBeside(ButtonView main, ButtonView alternative)
    {
        if (RectsOf(main, alternative) is not var (first, second))
            return;
        // The distance between the centres, for centred pivots: widths of 200 and 120 at scale 1
        // give 100 - 6 + 60 = 154, so the negative spacing lets them overlap by 6.
        var away = (first.Size.X * first.Scale.X / 2) + altSpacing + (second.Size.X * second.Scale.X / 2);
        Follow(second, first, first.Position - new Vector2(away, 0));
    }

    private static (Rectangle, Rectangle)? RectsOf(ButtonView a, ButtonView b) =>
        a.Button.Live is { } one && b.Button.Live is { } other && one.Node.Parent == other.Node.Parent
            ? (one.Node.Rect, other.Node.Rect)
            : null;

    private static void Follow(Rectangle rect, Rectangle leader, Vector2 position)
    {
        // A position counts from anchors and pivot, so these must match the leader's before a
        // place worked out from it fits.
        if ((rect.AnchorMin, rect.AnchorMax, rect.Pivot) != (leader.AnchorMin, leader.AnchorMax, leader.Pivot))
            (rect.AnchorMin, rect.AnchorMax, rect.Pivot) = (leader.AnchorMin, leader.AnchorMax, leader.Pivot);
        if (Vector2.Distance(rect.Position, position) > MovesFrom)
            rect.Position = position;
    }

    private void ApplyVehicleRaise()
    {
        if (_basePosition is not { } start || primaryButton.Live is not { } button)
            return;
        // A screen without height counts as 2, which avoids dividing by zero. With the default
        // threshold a driver gets the raise at 1280 by 800 (1.6), but not at 1920 by 1080 (1.78).
        var aspect = Screen.Height < 1 ? 2 : (float)Screen.Width / Screen.Height;
        var raise = aspect < narrowAspectThreshold && CarEnterExit.CurrentDrivenCar.Live is not null ? narrowVehicleRaiseY : 0;
        if (Maths.Approximately(raise, _appliedRaise))
            return;
        _appliedRaise = raise;
        button.Node.Rect.Position = start + new Vector2(0, raise);
        // The other buttons take their places from this one, and a refresh need not follow in this
        // frame.
        Arrange();
    }
}
