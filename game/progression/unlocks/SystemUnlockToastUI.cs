namespace Quarnby;

/// <summary>The banner that says what has just opened. A new one replaces the old at once.</summary>
public sealed class SystemUnlockToastUI : Widget
{
    /// <summary>An icon for an id, and a name where it has none of its own.</summary>
    public sealed record UnlockDisplay(string systemId, Sprite? icon, string nameLocKey = "", string nameFallback = "");

    public Node panelRoot = null!;
    public AlphaGroup canvasGroup = null!;
    public Label titleText = null!,
        systemNameText = null!;
    public Image iconImage = null!;

    /// <summary>Only these get a banner.</summary>
    public List<string> teaseableSystemIds = [SystemUnlockManager.Market, SystemUnlockManager.BarrelWarehouseApp];
    public List<UnlockDisplay> displays = [];
    public float fadeInDuration = 0.3f,
        holdDuration = 2.4f,
        fadeOutDuration = 0.5f;

    private Routine? _showCo;

    protected override void Prepare() => Hide();

    protected override void Started() => Listen(SystemUnlockManager.Instance?.OnSystemUnlocked, Show);

    protected override void Deactivated() => Hide();

    private void Show(string id)
    {
        if (
            !Node.IsActiveInTree
            || FtueGates.IsTutorialRunning
            || id == SystemUnlockManager.Leaderboard
            || !teaseableSystemIds.Contains(id)
        )
            return;
        var display = displays.Find(one => one.systemId == id);
        var name = display is { nameFallback.Length: > 0 } ? display.nameFallback : DefaultName(id);
        titleText.Text = Loc.GetOr("systemunlock_toast_title", "Открыто!");
        systemNameText.Text = display is { nameLocKey.Length: > 0 } ? Loc.GetOr(display.nameLocKey, name) : name;
        iconImage.ShowOrHide(display?.icon);
        GameSfx.Play2D("unlock_system");
        panelRoot.IsActive = true;
        _showCo?.Stop();
        _showCo = Run(ShowSteps());
    }

    private IEnumerator<Wait> ShowSteps()
    {
        yield return Wait.For(Fade(fadeInDuration, from: 0, to: 1));
        yield return Wait.For(GivesWayToWindows.BeSeenFor(holdDuration));
        yield return Wait.For(Fade(fadeOutDuration, from: 1, to: 0));
        Hide();
    }

    private IEnumerator<Wait> Fade(float seconds, float from, float to)
    {
        for (var time = 0f; time < seconds; time += Time.RealDelta)
        {
            canvasGroup.Alpha = Maths.Lerp(from, to, time / seconds);
            yield return Wait.Frame;
        }
        canvasGroup.Alpha = to;
    }

    private void Hide() => (panelRoot.IsActive, canvasGroup.Alpha) = (false, 0);

    private static string DefaultName(string id) =>
        id switch
        {
            SystemUnlockManager.Passport => Loc.GetOr("unlock_name_passport", "Паспорт нефтяника"),
            SystemUnlockManager.Management => Loc.GetOr("unlock_name_management", "Управление"),
            SystemUnlockManager.Contracts => Loc.GetOr("unlock_name_contracts", "Контракты"),
            SystemUnlockManager.Missions => Loc.GetOr("unlock_name_missions", "Задания"),
            SystemUnlockManager.ResourceWarehouseApp => Loc.GetOr("unlock_name_resourcewarehouse", "Склад ресурсов"),
            SystemUnlockManager.Region => Loc.GetOr("unlock_name_region", "Региональная добыча"),
            SystemUnlockManager.GemShop => Loc.GetOr("unlock_name_gemshop", "Магазин"),
            SystemUnlockManager.BarrelWarehouseApp => Loc.GetOr("unlock_name_barrelwarehouse", "Склад бочек"),
            SystemUnlockManager.Market => Loc.GetOr("unlock_name_market", "Рынок и сделки"),
            SystemUnlockManager.Leaderboard => Loc.GetOr("unlock_name_leaderboard", "Рейтинг кварнбиов"),
            SystemUnlockManager.Port => Loc.GetOr("unlock_name_port", "Порт"),
            _ => id,
        };
}
