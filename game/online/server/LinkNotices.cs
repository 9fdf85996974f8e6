namespace Quarnby;

/// <summary>Tells a player in the world that the server is gone, and that it is back. A short break goes untold.</summary>
public sealed class LinkNotices : Component
{
    private const float PatienceSeconds = 3;
    private const float HoldSeconds = 5;

    private float _downSeconds;

    private bool HasTold => _downSeconds >= PatienceSeconds;

    protected override void Frame()
    {
        if (ServerLink.Status is LinkStatus.NoServer or LinkStatus.Connecting)
            return;
        if (ServerLink.IsUp)
        {
            if (HasTold)
                Tell(Loc.GetOr("server_notice_back", "Связь с сервером восстановлена"));
            _downSeconds = 0;
        }
        else if (!HasTold)
        {
            _downSeconds += Time.RealDelta;
            if (HasTold)
                Tell(Loc.GetOr("server_notice_lost", "Нет связи с сервером — вы играете в одиночку, пока она не вернётся"));
        }
    }

    private static void Tell(string notice) => HudHintToastUI.Instance?.ShowNext(notice, HoldSeconds);
}
