/*
 * Keeps the city hall window in step with the city, the port, the orders and the stores. While the
 * window is open their signals merely set _isDirty, and Frame turns however many came in since the
 * last frame into one Refresh. Open takes the longer path: it makes sure there are offers, builds
 * the lists, refreshes, and then shows a level that was reached while the window was closed.
 * Refresh reads the current state anew and passes the city on to the parts of the window, so
 * nothing has to be carried along with a signal.
 */
namespace Quarnby;

/// <summary>The city hall's window: its level, the order to choose or to follow, the goods it buys and what its levels bring.</summary>
public sealed partial class CityHallPanelUI : WindowPanel<CityHallPanelUI>, ICityOrderCardHost
{
    private const float TickSeconds = 1;

    public Rectangle levelBadge = null!;
    public Label levelBadgeText = null!,
        pointsText = null!,
        toNextText = null!,
        completedText = null!,
        ordersText = null!;
    public Image pointsFill = null!;
    public Button portButton = null!;

    /// <summary>Without it messages go to the toast.</summary>
    public TimedMessage? message;
    /// <summary>
    /// How long a message stays; ShowMessage raises anything below 1 to 1.
    /// </summary>
    public float stateSeconds = 5;
    public Color messageInfoColor = Color.White,
        messageErrorColor = new(1, 0.74f, 0.68f);

    /// <summary>
    /// Set by the signals and cleared at the start of Refresh.
    /// </summary>
    private bool _isDirty;
    private float _tickTimer;

    /// <summary>The level that the city has reached while the window was closed; 0 for none.</summary>
    private int _pendingLevelUp;

    private static CityDevelopmentManager? City => CityDevelopmentManager.Instance;
    private static PortTradeManager? Port => PortTradeManager.Instance;

    protected override void Prepare()
    {
        Listen(portButton.Clicked, GoToPort);
        PrepareOrders();
    }

    protected override void Started()
    {
        // These two are heard with the window closed as well, unlike those in ListenWhileOpen;
        // that is how a level-up can be kept for the next opening.
        Listen(City?.OnCityLevelUp, OnLevelUp);
        Listen(LocalizationManager.OnLanguageChanged, MarkTextsStale);
    }

    protected override void Frame()
    {
        if (!IsOpen)
            return;
        if (_isDirty)
            Refresh();
        _tickTimer += Time.RealDelta;
        if (_tickTimer < TickSeconds)
            return;
        // The remainder is dropped, so two ticks are never less than a second apart: 0.98 + 0.05
        // gives 1.03 and starts again from 0, not from 0.03.
        _tickTimer = 0;
        if (activeRoot.IsActive)
            orderCard.Refresh(Port);
    }

    public void Open()
    {
        if (City is not { } city)
        {
            Log.Warning("[CityHallPanelUI] Нет CityDevelopmentManager — мэрии нечего показать.", this);
            return;
        }
        // A second Open brings the contents up to date but leaves the timer, the message and the
        // key focus as they are.
        if (IsOpen)
        {
            Refresh();
            return;
        }
        _tickTimer = 0;
        ShowWindow();
        // Offers and lists have to be there before Refresh fills them. The level-up comes last,
        // because message.Hide would take its text away and its row is looked up among the rows
        // built here.
        city.EnsureOffers();
        BuildListsOnce(city);
        message?.Hide();
        Refresh();
        StartKeysAtNextStep();
        if (_pendingLevelUp > 0)
            ShowLevelUp(_pendingLevelUp);
    }

    /// <summary>An empty text takes the last one away.</summary>
    public void ShowMessage(string? text, bool isError)
    {
        // Without a message label an empty text does nothing, and the toast gets neither the
        // colour nor the duration.
        if (string.IsNullOrEmpty(text))
            message?.Hide();
        else if (message is null)
            HudHintToastUI.Instance?.Show(text);
        else
        {
            message.Show(text, Math.Max(1, stateSeconds), isError ? messageErrorColor : messageInfoColor);
            // Starting from 0 lets a repeat of the same text be noticed.
            message.Get<AlphaGroup>()?.FadeTo(1, 0.15f, from: 0);
        }
    }

    public void MarkAndClose(Node? target) => PortUI.MarkAndClose(this, target);

    /// <summary>
    /// Opens nothing: the window is the city hall itself, so asking for it comes down to a redraw
    /// in the next Frame.
    /// </summary>
    public void OpenCityHall() => MarkDirty();

    /// <summary>
    /// Changes made while the window is closed are not heard, and needn't be, as Open refreshes
    /// everything.
    /// </summary>
    protected override void ListenWhileOpen(Subscriptions events)
    {
        events.Listen(City?.OnStateChanged, MarkDirty);
        events.Listen(Port?.OnStateChanged, MarkDirty);
        events.Listen(ContractManager.Instance?.OnOrdersChanged, MarkDirty);
        events.Listen(ResourceWarehouse.Instance?.OnResourceChanged, MarkDirty);
        events.Listen(MiniFactoryController.Instance?.OnStateChanged, MarkDirty);
        events.Listen(RecipeBookManager.Instance?.OnRecipeLearned, MarkDirty);
    }

    private void MarkDirty() => _isDirty = true;

    /// <summary>
    /// Fits the signals that carry a value. The value is dropped because Refresh reads the state
    /// itself.
    /// </summary>
    private void MarkDirty<T>(T news) => MarkDirty();

    private void MarkDirty(ResourceType type, int amount) => MarkDirty();

    private void Refresh()
    {
        // Cleared before the work, so that a signal raised during the refresh marks the window
        // again and gets a pass of its own. It is cleared without a city too, or Frame would try
        // again on each frame.
        _isDirty = false;
        if (City is not { } city)
            return;
        RebindStaleTexts();
        RefreshHeader(city);
        RefreshOrderSection(city);
        RefreshGoods();
        RefreshRewards(city);
    }

    private void RefreshHeader(CityDevelopmentManager city)
    {
        levelBadgeText.Text = Loc.GetOr("city_level_badge", "Ур. {0}", city.Level);
        pointsFill.FillAmount = city.LevelProgressAt(city.Points);
        // At the top level there is no next threshold to set against the points.
        pointsText.Text = city.IsAtMaxLevel
            ? Loc.GetOr("city_hall_points_max", "{0:N0} очк.", city.Points)
            : Loc.GetOr("city_hall_points", "{0:N0} / {1:N0} очк.", city.Points, city.NextLevelPoints);
        toNextText.Text = CityRewardTexts.ToNextLevel(city, city.AverageOrderPoints());
        completedText.Text = $"{city.CompletedOrders:N0}";
        ordersText.Text = $"{ContractManager.Instance?.Orders ?? 0:N0}";
    }

    private void GoToPort()
    {
        Close();
        PortUI.OpenPort();
    }

    /// <summary>
    /// A closed window keeps just the latest level: after 3 and then 4 the next Open celebrates 4.
    /// </summary>
    private void OnLevelUp(int level)
    {
        if (IsOpen)
            ShowLevelUp(level);
        else
            _pendingLevelUp = level;
    }

    private void ShowLevelUp(int level)
    {
        // Forgotten at once, so that the next Open doesn't celebrate the same level again.
        _pendingLevelUp = 0;
        ShowMessage(Loc.GetOr("city_hall_levelup", "Новый уровень {0}! {1}", level, CityRewardTexts.Describe(level)), isError: false);
        // A level without a row still gets its message and the punch of the badge.
        rewardRows.FirstOrDefault(row => row.Level == level)?.PlayLevelUp();
        levelBadge.Punch(0.25f, 0.6f);
    }
}
