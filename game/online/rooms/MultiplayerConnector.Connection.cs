namespace Quarnby;

// Connecting, and coming back after a drop.
public sealed partial class MultiplayerConnector
{
    private const float PlayerPollSeconds = 0.5f;
    private const float FirstRetrySeconds = 5,
        LongestRetrySeconds = 60,
        OwnWishRetrySeconds = 2,
        ResumeRetrySeconds = 1.5f;

    private Routine? _retryRoutine;
    private int _retryAttempt;
    private bool _hasTriedToConnect;
    private bool _quitting;
    private bool _leavingScene;

    private bool IsStopped => _quitting || _leavingScene;

    protected override void AppPaused(bool paused)
    {
        if (!paused)
            ReconnectSoon();
    }

    protected override void AppQuitting() => _quitting = true;

    /// <summary>False when the game is played without a server.</summary>
    public static bool CanConnect() => Rooms.CanConnect;

    public static string ResolveNickname() => NicknameFor(SaveManager.Instance?.CurrentData?.playerName);

    /// <summary>The player's name, or else one that stays the same on this device.</summary>
    public static string NicknameFor(string? playerName) => playerName?.Trim() is { Length: > 0 } name ? name : ChatManager.DeviceNickname;

    /// <summary>For good: the scene is about to be left.</summary>
    public void DisconnectForSceneExit()
    {
        _leavingScene = true;
        StopRetry();
        if (Rooms.Disconnect())
            Note("Выход в меню — отключаемся.");
    }

    private void ListenToConnection()
    {
        Listen(Rooms.ReachedMatchmaker, HandleMatchmaker);
        Listen(Rooms.Disconnected, HandleDisconnected);
        Listen(ServerLink.Opened, HandleLinkOpened);
    }

    private IEnumerator<Wait> ConnectWhenReady()
    {
        yield return Wait.Seconds(connectDelaySeconds);
        while (LocalPlayerRig.PlayerTransform is null)
            yield return Wait.Seconds(PlayerPollSeconds);
        if (prewarmGhostTemplates && CanConnect())
            yield return Wait.For(PrewarmGhostTemplatesRoutine());
        Connect();
    }

    private void Connect()
    {
        if (IsStopped)
            return;
        _hasTriedToConnect = true;
        SearchCompanyLater();
        ApplyNetworkSettings();
        Rooms.Nickname = ResolveNickname();
        if (Rooms.IsAtMatchmaker)
        {
            Note("Переиспользуем соединение из меню — ищем комнату.");
            JoinTargetRoom();
        }
        else if (!CanConnect())
            Log.Info("[Multiplayer] Сервер не задан — играем офлайн.", this);
        else if (Rooms.Connect(MatchmakingVersion))
            Note($"Подключаемся как '{Rooms.Nickname}'.");
    }

    private void ApplyNetworkSettings()
    {
        Rooms.SamplesPerSecond = Math.Clamp(serializationRate, 1, Math.Max(1, sendRate));
        EnsureProxyPool();
    }

    private void HandleMatchmaker()
    {
        Note($"Мастер-сервер, регион '{Rooms.Region}'. Ищем комнату...");
        _retryAttempt = 0;
        JoinTargetRoom();
    }

    private void HandleDisconnected(DisconnectCause cause)
    {
        _stickyUntil = Time.RealNow + StickyRoomWindowSeconds;
        ForgetRoom();
        if (IsStopped || !autoConnect)
            return;
        if (cause == DisconnectCause.OwnWish)
        {
            Note("Дисконнект от меню-счётчика — переподключаемся.");
            RetryAfter(OwnWishRetrySeconds);
            return;
        }
        var delay = Math.Min(FirstRetrySeconds * MathF.Pow(2, _retryAttempt++), LongestRetrySeconds);
        Note($"Дисконнект ({cause}) — реконнект через {delay:0} с.");
        RetryAfter(delay);
    }

    /// <summary>The server is back, or one was chosen in the settings: no need to sit out the wait.</summary>
    private void HandleLinkOpened()
    {
        if (_hasTriedToConnect)
            ReconnectSoon();
    }

    private void ReconnectSoon()
    {
        if (!autoConnect || IsStopped || Rooms.IsConnected || !CanConnect())
            return;
        _retryAttempt = 0;
        RetryAfter(ResumeRetrySeconds);
    }

    private void RetryAfter(float seconds)
    {
        StopRetry();
        _retryRoutine = After(seconds, Connect);
    }

    private void StopRetry()
    {
        _retryRoutine?.Stop();
        _retryRoutine = null;
    }
}
