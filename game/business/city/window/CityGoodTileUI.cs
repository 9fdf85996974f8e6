/*
 * Draws one good as a clickable tile whose look follows from a single state. Bind sets the good
 * and its fixed texts and must come first; Refresh then works out the state and calls Apply only
 * when it has changed. The remaining export trips can change while the tile stays locked, so
 * ShowTrips runs outside Apply and has a cache of its own. The static checks also serve the panel
 * that holds the tiles.
 */
namespace Quarnby;

/// <summary>One good that the city buys, with a chip that tells where it comes from or what still locks it.</summary>
public sealed class CityGoodTileUI : Widget
{
    public enum TileState
    {
        Locked = 0,
        Port = 1,
        Factory = 2,
        InOrder = 3,
    }

    internal static readonly Color PortBlue = new(0.27f, 0.46f, 0.66f),
        FactoryBrown = new(0.62f, 0.42f, 0.22f);

    public Button button = null!;
    public Image iconImage = null!,
        chipImage = null!,
        chipFill = null!;
    public Label nameText = null!,
        pointsText = null!,
        chipText = null!;
    public Node orderFrame = null!,
        lockIcon = null!;
    public AlphaGroup contentGroup = null!;
    public float lockedAlpha = 0.55f;
    public Color portColor = PortBlue,
        factoryColor = FactoryBrown,
        orderColor = new(0.95f, 0.65f, 0.2f),
        lockedColor = Color.Black.WithAlpha(0.14f),
        lightTextColor = Color.White,
        darkTextColor = Theme.Ink2;

    private Action<TradeGoodData>? _onClick;
    /// <summary>
    /// Null after each Apply, which equals no number, so the next ShowTrips is sure to write.
    /// </summary>
    private int? _tripsLeftShown;

    public TradeGoodData? Good { get; private set; }

    /// <summary>None before the first refresh.</summary>
    public TileState? State { get; private set; }

    protected override void Prepare() =>
        Listen(
            button.Clicked,
            () =>
            {
                // Good and _onClick are read at the press, so a new Bind takes effect without
                // listening again.
                if (Good is { } good)
                    _onClick?.Invoke(good);
            }
        );

    /// <summary>
    /// A local good answers for itself; an imported one needs the port and counts as closed while
    /// mgr is null.
    /// </summary>
    public static bool IsOpen(TradeGoodData? good, PortTradeManager? mgr) =>
        good is not null && (good.isLocal ? good.IsLocalAvailable : mgr?.IsImportUnlocked(good) == true);

    public static bool IsRecipeReleased(TradeGoodData? good) => RecipeCatalog.Get(good?.recipeId) is { available: true };

    internal static string SourceOf(TradeGoodData good) =>
        good.isLocal ? Loc.GetOr("city3_good_factory", "Минизавод") : Loc.GetOr("city3_good_port", "Порт");

    /// <summary>
    /// Clearing State makes the next Refresh run Apply even if the state comes out the same.
    /// Binding the same good again therefore renews the chip's text too.
    /// </summary>
    public void Bind(TradeGoodData? good, Action<TradeGoodData> onClick)
    {
        (Good, _onClick, State) = (good, onClick, null);
        if (good is null)
            return;
        PortUI.SetIcon(iconImage, PortUI.GoodIcon(good));
        nameText.Text = good.LocalizedName;
        pointsText.Text = Loc.GetOr("city3_good_points", "+{0} очк./шт", Math.Max(0, good.cityPointsPerUnit));
    }

    public void Refresh(PortTradeManager? mgr, string? activeGoodId)
    {
        if (Good is not { } good)
            return;
        // The order of cases matters: a locked good stays Locked even if it is the active one, and
        // InOrder hides whether it comes from the port or the factory.
        var state =
            !IsOpen(good, mgr) ? TileState.Locked
            : good.goodId == activeGoodId ? TileState.InOrder
            : good.isLocal ? TileState.Factory
            : TileState.Port;
        if (state != State)
            Apply(state, good);
        if (state == TileState.Locked && !good.isLocal && mgr is not null)
            ShowTrips(mgr.ExportTrips, good.requiredExportTrips);
    }

    /// <summary>
    /// Leaves the chip of a locked import blank, for ShowTrips to fill right after. A locked local
    /// good names its obstacle instead: the laboratory if its recipe is released, otherwise that it
    /// comes later.
    /// </summary>
    private void Apply(TileState state, TradeGoodData good)
    {
        (State, _tripsLeftShown) = (state, null);
        var isLocked = state == TileState.Locked;
        contentGroup.Alpha = isLocked ? lockedAlpha : 1;
        orderFrame.IsActive = state == TileState.InOrder;
        lockIcon.IsActive = isLocked;
        chipFill.Node.IsActive = isLocked && !good.isLocal;
        chipText.Color = isLocked ? darkTextColor : lightTextColor;
        (chipImage.Color, chipText.Text) = state switch
        {
            TileState.Port => (portColor, SourceOf(good)),
            TileState.Factory => (factoryColor, SourceOf(good)),
            TileState.InOrder => (orderColor, Loc.GetOr("city3_good_in_order", "В работе")),
            _ when !good.isLocal => (lockedColor, ""),
            _ when IsRecipeReleased(good) => (lockedColor, Loc.GetOr("city3_good_lab", "Лаборатория")),
            _ => (lockedColor, Loc.GetOr("city3_good_soon", "Скоро")),
        };
    }

    private void ShowTrips(int done, int needed)
    {
        // Skips the write while the number stands. With 3 of 5 trips done the text says 2 and the
        // bar is at 0.6; the cast keeps the division from being cut to 0.
        if (_tripsLeftShown == needed - done)
            return;
        _tripsLeftShown = needed - done;
        chipText.Text = Loc.GetOr("port3_row_locked", "Осталось рейсов: {0}", needed - done);
        chipFill.FillAmount = (float)done / needed;
    }
}
