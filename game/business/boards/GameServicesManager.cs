using Quarnby.Wire;

namespace Quarnby;

/// <summary>Says when the boards and the device store can be used, and keeps the player's name there equal to his company's.</summary>
public sealed class GameServicesManager : Manager<GameServicesManager>, ISparedByHardReset
{
    private const float NameCheckSeconds = 5;
    private const string NamelessPlayer = "Quarnby";

    public bool enableDebugLogs = true;

    /// <summary>Once, when the server has first been reached.</summary>
    public Signal OnReady { get; } = new();

    private bool _initializing;
    private bool _pushInProgress;
    private string? _lastPushedName;

    /// <summary>It stays so when the link is lost; requests then fail.</summary>
    public bool IsReady { get; private set; }
    public string? PlayerId => IsReady ? ServerLink.InstallationId : null;

    protected override void Created()
    {
        Node.KeepAcrossScenes();
        Listen(ServerLink.Opened, Resume);
    }

    protected override void Started()
    {
        InitAsync();
        Run(NameSteps());
    }

    public static string SanitizePlayerName(string name)
    {
        var kept = name.Select(static c => c is ' ' or '-' ? '_' : c).Where(static c => c == '_' || char.IsLetterOrDigit(c));
        return string.Concat(kept.Take(Limits.PlayerNameLength)) is { Length: > 0 } clean ? clean : NamelessPlayer;
    }

    public void RetryInit() => InitAsync();

    /// <summary>Returns at once. The link's greeting is the anonymous sign-in, so this only waits for how that ends.</summary>
    public void InitAsync()
    {
        if (_initializing || IsReady || !ServerLink.HasServer)
            return;
        _initializing = true;
        Run(InitSteps());
    }

    public void PushCompanyNameAsPlayerName()
    {
        if (!IsReady || !ServerLink.IsUp || _pushInProgress)
            return;
        // The server gives nobody a name: until there is a company, the boards show the nickname.
        var name = CloudLeaderboardService.LocalCompanyName() ?? ChatManager.ResolveNickname();
        if (CompanyManager.Instance is null || name == _lastPushedName)
            return;
        _pushInProgress = true;
        var clean = SanitizePlayerName(name);
        Boards
            .SetPlayerName(clean)
            .Then(
                () =>
                {
                    (_pushInProgress, _lastPushedName) = (false, name);
                    Note($"Имя игрока в сервисе обновлено: {clean}");
                },
                refusal =>
                {
                    _pushInProgress = false;
                    Log.Warning($"[GameServicesManager] Не удалось обновить имя: {refusal.Reason}");
                }
            );
    }

    private IEnumerator<Wait> InitSteps()
    {
        if (ServerLink.Status == LinkStatus.Connecting)
            yield return Wait.Until(static () => ServerLink.Status != LinkStatus.Connecting);
        _initializing = false;
        if (!ServerLink.IsUp)
        {
            Log.Warning($"[GameServicesManager] Инициализация не удалась: {ServerLink.Status}");
            yield break;
        }
        IsReady = true;
        Note($"Вход выполнен. PlayerId: {PlayerId}");
        PushCompanyNameAsPlayerName();
        OnReady.Raise();
    }

    // It may be another server, which has never heard the name.
    private void Resume()
    {
        _lastPushedName = null;
        RetryInit();
    }

    private IEnumerator<Wait> NameSteps()
    {
        while (true)
        {
            yield return Wait.RealSeconds(NameCheckSeconds);
            PushCompanyNameAsPlayerName();
        }
    }

    private void Note(string line)
    {
        if (enableDebugLogs)
            Log.Info($"[GameServicesManager] {line}");
    }
}
