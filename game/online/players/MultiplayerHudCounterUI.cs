namespace Quarnby;

/// <summary>How many players the room has, and may have. A tap opens their list.</summary>
public sealed class MultiplayerHudCounterUI : Component
{
    private const string FallbackFormat = "Онлайн: {0}/{1}";
    private const float TapPaddingX = 16,
        TapPaddingY = 24;

    public Label? countText;

    /// <summary>A child, for the counter itself must go on counting.</summary>
    public Node? visualRoot;

    /// <summary>Hidden outside a room.</summary>
    public bool hideWhenAlone = true;

    /// <summary>Without a key, <see cref="format"/> is used.</summary>
    public string locKey = "hud_online_count";
    public string format = "{0}/{1}";
    public float refreshInterval = 1;
    public bool openPlayersListOnTap = true;

    private static MultiplayerHudCounterUI? s_counter;

    private RefreshTimer _timer;
    private Shown<(int Count, int Limit)> _shown;

    public static Canvas? HudCanvas => s_counter.Live?.Node.GetInParents<Canvas>()?.Root;

    [AtStart(StartStage.Earliest)]
    private static void Reset() => s_counter = null;

    protected override void Created() => s_counter = this;

    protected override void Activated()
    {
        _shown = default;
        Refresh();
    }

    protected override void Started()
    {
        if (openPlayersListOnTap)
            AddTapArea();
    }

    protected override void Frame()
    {
        if (_timer.IsDue(refreshInterval))
            Refresh();
    }

    private void AddTapArea()
    {
        var area = PartyUiBuild.CreateImage("TapArea", visualRoot ?? Node, Color.Clear, raycast: true);
        area.Fill(new(-TapPaddingX, -TapPaddingY));
        Listen(
            area.Add<Button>(static button => button.Tints = Tints.None).Clicked,
            static () => RoomPlayersPanelUI.Toggle(PartyUiBuild.ResolveFrontCanvas())
        );
    }

    private void Refresh()
    {
        var connector = MultiplayerConnector.Instance;
        var (count, limit) = (connector?.RoomPlayerCount ?? 0, connector?.RoomMaxPlayers ?? 0);
        if (!_shown.Changes((count, limit)))
            return;
        countText.Show(locKey.Length > 0 ? Loc.GetOr(locKey, FallbackFormat, count, limit) : string.Format(null, format, count, limit));
        if (hideWhenAlone && visualRoot != Node)
            visualRoot?.IsActive = connector is { IsOnline: true };
    }
}
