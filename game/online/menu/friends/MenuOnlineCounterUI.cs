namespace Quarnby;

/// <summary>
/// The menu's figure of players online: the server's count times <see cref="displayMultiplier"/>, varied by chance. It connects
/// only to read the count, and leaves the connection alone while the friends' rooms are open.
/// </summary>
public sealed class MenuOnlineCounterUI : Widget
{
    private const float TickSeconds = 0.25f,
        BusySeconds = 5;
    private const float ShortestRefreshSeconds = 10,
        ShortestRetrySeconds = 3;

    public Label countText = null!;

    /// <summary>A child, for the counter itself must go on counting. Without one the text is hidden.</summary>
    public Node? visualRoot;
    public float refreshIntervalSeconds = 60;
    public float statsSettleSeconds = 1.5f;
    public float connectTimeoutSeconds = 10;
    public float retryWhenHiddenSeconds = 7;
    public float displayMultiplier = 3;
    public float displayJitter = 0.1f;

    private Routine? _loop;

    /// <summary>0 until there is one.</summary>
    public int ShownCount { get; private set; }

    private Node Visual => visualRoot is null || visualRoot == Node ? countText.Node : visualRoot;

    protected override void Activated()
    {
        WhileActive.Listen(LocalizationManager.OnLanguageChanged, Write);
        Visual.IsActive = false;
        _loop = Run(RefreshLoop());
    }

    protected override void Deactivated()
    {
        _loop?.Stop();
        if (!Rooms.InRoom)
            Rooms.Disconnect();
    }

    private IEnumerator<Wait> RefreshLoop()
    {
        while (true)
        {
            // A server may still be chosen in the settings.
            while (FriendsRoomPanelUI.IsLobbyBusy || !Rooms.CanConnect)
                yield return Wait.Seconds(BusySeconds);
            yield return Wait.For(AwaitSteadyState());
            if (Rooms.Connect(MultiplayerConnector.MatchmakingVersion))
                yield return Wait.For(AwaitSteadyState());
            if (Rooms.State == RoomsState.AtMatchmaker)
            {
                yield return Wait.Seconds(statsSettleSeconds);
                Show(Rooms.IsConnected ? Rooms.PlayersOnline : 0);
                if (!FriendsRoomPanelUI.IsLobbyBusy)
                    Rooms.Disconnect();
            }
            yield return Wait.Seconds(
                ShownCount > 0
                    ? Math.Max(refreshIntervalSeconds, ShortestRefreshSeconds)
                    : Math.Max(retryWhenHiddenSeconds, ShortestRetrySeconds)
            );
        }
    }

    private IEnumerator<Wait> AwaitSteadyState()
    {
        for (var waited = 0f; Rooms.IsConnected && !Rooms.IsReady && waited < connectTimeoutSeconds; waited += TickSeconds)
            yield return Wait.Seconds(TickSeconds);
    }

    /// <summary>A failed read leaves what is shown.</summary>
    private void Show(int players)
    {
        if (players < 1)
            return;
        ShownCount = Math.Max(1, Maths.Round(displayMultiplier * players * (1 + Chance.Range(-displayJitter, displayJitter))));
        Write();
        Visual.IsActive = true;
    }

    private void Write() => countText.Text = Loc.Get("menu_online_n", ShownCount);
}
