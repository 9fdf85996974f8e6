namespace Quarnby;

/// <summary>
/// The buttons for what the player can do here: a lower row for what stands in the world, an upper row for what is carried
/// or picked up, each with a smaller second button. A row shows the object in focus or the best offer of an area.
/// </summary>
public sealed partial class InteractionUI : Component
{
    private const float RefreshInterval = 0.25f;

    public PlayerInteraction? playerInteraction;

    /// <summary>There while any row is.</summary>
    public Node? rootPanel;

    public Button? primaryButton,
        secondaryButton;
    public Label? primaryButtonText,
        secondaryButtonText;
    public Image? primaryIcon,
        secondaryIcon;

    // The second buttons; made from the main ones when missing.
    public Button? primaryAltButton,
        secondaryAltButton;
    public Label? primaryAltText,
        secondaryAltText;
    public Image? primaryAltIcon,
        secondaryAltIcon;

    public Label? hintText;

    private ButtonView _bottom = null!,
        _bottomAlt = null!,
        _top = null!,
        _topAlt = null!;
    private double _nextRefresh;

    private static InteractionUI? s_instance;

    public static InteractionUI? Instance => s_instance.Live;

    /// <summary>The main button of the upper row, while it is shown.</summary>
    public Button? ShownItemButton => _top.IsShown ? secondaryButton : null;

    protected override void Created()
    {
        s_instance = s_instance.Live ?? this;
        UiRaycastUtil.EnsureButtonRaycastable(primaryButton);
        UiRaycastUtil.EnsureButtonRaycastable(secondaryButton);
        if (primaryButton is not null)
            primaryIcon ??= CreateIcon(primaryButton.Node);
        if (secondaryButton is not null)
            secondaryIcon ??= CreateIcon(secondaryButton.Node);
        _bottom = new(primaryButton, primaryButtonText, primaryIcon);
        _top = new(secondaryButton, secondaryButtonText, secondaryIcon);
        _bottomAlt = primaryAltButton is not null
            ? new(primaryAltButton, primaryAltText, primaryAltIcon)
            : CreateAlternative(_bottom, "InteractionAlt");
        _topAlt = secondaryAltButton is not null
            ? new(secondaryAltButton, secondaryAltText, secondaryAltIcon)
            : CreateAlternative(_top, "SecondaryInteractionAlt");
        Listen(LocalizationManager.OnLanguageChanged, InteractionOffers.LanguageChanged);
        Listen(_bottom, "bottom");
        Listen(_bottomAlt, "bottom-alt");
        Listen(_top, "top");
        Listen(_topAlt, "top-alt");
        _basePosition = primaryButton?.Node.Rect.Position;
        ToolHudIndicatorUI.Attach(secondaryButton, secondaryButtonText);
        RefreshViews();
    }

    protected override void Frame()
    {
        playerInteraction = playerInteraction.Live ?? PlayerInteraction.Local;
        ApplyVehicleRaise();
        if (!ResolveSources() && (Time.RealNow < _nextRefresh || IsIdle))
            return;
        _nextRefresh = Time.RealNow + RefreshInterval;
        RefreshViews();
    }

    protected override void Destroyed()
    {
        if (s_instance == this)
            s_instance = null;
    }

    /// <summary>The main button that acts on an object of this class, for the guide to point at.</summary>
    public Button? FindShownInteractableButton<T>()
        where T : class =>
        _bottom.ShowsObject<T>() ? _bottom.Button
        : _top.ShowsObject<T>() ? _top.Button
        : null;

    /// <summary>The upper button, while its offer is one of this class.</summary>
    public Button? FindShownItemOfferButton<T>()
        where T : class => _top.ShowsOfferOf<T>() ? _top.Button : null;

    /// <summary>The button with an offer that an area of this class made.</summary>
    public Button? FindShownOfferButton<T>()
        where T : class
    {
        foreach (var view in (ReadOnlySpan<ButtonView>)[_bottom, _bottomAlt, _top, _topAlt])
            if (view.ShowsOfferOf<T>())
                return view.Button;
        return null;
    }

    /// <summary>What a frame around a button should enclose: the ground of its icon if that has one of its own.</summary>
    public Rectangle? GetHighlightAnchor(Button? button)
    {
        if (button.Live is not { } one)
            return null;
        foreach (var view in (ReadOnlySpan<ButtonView>)[_bottom, _bottomAlt, _top, _topAlt])
            if (view.Button == one && view.Icon?.Node.Parent is { IsActiveInTree: true } ground && ground != one.Node)
                return ground.Rect;
        return one.Node.Rect;
    }

    private bool IsIdle => _bottom.IsIdle && _top.IsIdle;

    private void Listen(ButtonView view, string label)
    {
        if (view.Button is { } button)
            Listen(button.Clicked, () => Execute(view, label));
    }

    private void Execute(ButtonView view, string label)
    {
        if (view.Source.Kind == SourceKind.None)
            return;
        if (view.Source.Kind == SourceKind.Offer)
            view.Source.Offer!.Execute();
        else if (view.Source.Interactable.Live is { } thing && playerInteraction.Live is { } player)
            view.Source.Act(thing, player);
        else
        {
            Log.Warning(
                $"[InteractionUI] {label} click aborted: interactable={view.Source.Interactable.Live}, player={playerInteraction.Live}",
                this
            );
            return;
        }
        // The buttons follow the result at once.
        _nextRefresh = 0;
        playerInteraction.Live?.RequestImmediateSearch();
    }
}
