using System.Globalization;

namespace Quarnby;

/// <summary>
/// Shows what works on the player at the moment. Whoever grants an effect shows it by an id of its own and hides it again;
/// one that has a time leaves by itself. With <see cref="blockRoot"/> it is a sorted block, otherwise a row of badges.
/// </summary>
public sealed partial class ActiveBuffsHudUI : Component
{
    private const string PrefsCollapsed = "hud.buffsBlock.collapsed";

    public Rectangle? iconsContainer;
    public BuffHudIconUI? iconPrefab;
    public Sprite? highDemandIcon;
    public Color highDemandRingColor = new(1, 0.55f, 0.1f);

    /// <summary>A child, for the block switches it off while there is nothing to show.</summary>
    public Node? blockRoot;
    public AlphaGroup? blockCanvasGroup;
    public Rectangle? blockAnimTarget;
    public float blockFadeDuration = 0.2f;
    public Button? headerButton;
    public Label? countText;
    public Rectangle? chevron;
    public Node? rowsRoot;

    /// <summary>0: all of them.</summary>
    public int maxVisibleRows = 4;
    public Node? moreRoot;
    public Label? moreText;
    public bool sortByRemaining = true;
    public bool rememberCollapsed = true;

    public bool infoFollowsRow = true;
    public Node? infoRoot;
    public AlphaGroup? infoCanvasGroup;
    public Label? infoTitleText,
        infoDescText;
    public float infoAutoHideSeconds = 5;
    public float pulseThresholdSeconds = 10;

    private static ActiveBuffsHudUI? s_instance;

    private readonly List<BuffEntry> _active = [];
    private readonly Stack<BuffHudIconUI> _iconPool = [];
    private OilPriceManager? _oilPrice;
    private double _resortCheckAt;
    private int _orderSeq;
    private int _shownCount = -1,
        _shownHidden = -1;
    private bool _collapsed,
        _layoutDirty;

    private sealed class BuffEntry(string id, BuffHudIconUI icon, int order)
    {
        public readonly string Id = id;
        public readonly BuffHudIconUI Icon = icon;
        public readonly int Order = order;
        public Func<float>? Remaining;
        public float Total;
        public string Title = "",
            Description = "";
        public int SortKey;
    }

    public static ActiveBuffsHudUI? Instance => s_instance.Live;

    public bool IsBlockMode => blockRoot.Live is not null;
    public int ActiveCount => _active.Count;

    protected override void Created()
    {
        if (blockRoot == Node)
        {
            Log.Warning(
                "[ActiveBuffsHudUI] blockRoot указывает на сам объект виджета — выключение панели остановило бы виджет. Назначь дочернюю панель; пока работаю рядом иконок.",
                this
            );
            blockRoot = null;
        }
        if (!TakeOver())
            return;
        infoRoot?.IsActive = false;
        if (infoRoot?.Get<Button>() is { } info)
            Listen(info.Clicked, CloseInfo);
        if (iconPrefab is { Node.IsTemplate: false } template)
            template.Node.IsActive = false;
        if (!IsBlockMode)
            return;
        _collapsed = rememberCollapsed && Prefs.GetInt(PrefsCollapsed) == 1;
        Listen(headerButton?.Clicked, ToggleCollapsed);
        moreRoot?.IsActive = false;
        ShowCollapsed(atOnce: true);
        blockRoot!.IsActive = false;
    }

    protected override void Activated()
    {
        WhileActive.Listen(LocalizationManager.OnLanguageChanged, Retranslate);
        if (!IsBlockMode)
            return;
        if (_blockShown)
        {
            blockCanvasGroup.Live?.Alpha = 1;
            blockAnimTarget.Live?.Scale = Vector2.One;
        }
        ShowCollapsed(atOnce: true);
        infoCanvasGroup.Live?.Alpha = 1;
        _infoHideAt = 0;
    }

    protected override void Frame()
    {
        if (_oilPrice.Live is null)
            FollowOilPrice();
        FinishHiding();
        UpdateTimes();
        if (IsBlockMode && sortByRemaining && _active.Count > 1 && Time.RealNow >= _resortCheckAt)
            CheckOrder();
        if (_layoutDirty)
            ApplyLayout();
        if (infoRoot.Live is { IsActive: true } && Time.RealNow >= _infoHideAt)
            CloseInfo();
    }

    protected override void Destroyed()
    {
        if (s_instance == this)
            s_instance = null;
    }

    /// <summary>Adds an effect that ends when the function says 0, or updates the one with this id.</summary>
    public void ShowTimedBuff(
        string id,
        Sprite? icon,
        Color ringColor,
        Func<float>? remainingSeconds,
        float totalSeconds,
        string title,
        string description,
        string effect = ""
    )
    {
        if (remainingSeconds is not null)
            Show(id, icon, ringColor, remainingSeconds, MathF.Max(0.01f, totalSeconds), title, description, effect);
    }

    /// <summary>Adds or updates an effect that lasts until it is hidden.</summary>
    public void ShowBuff(string id, Sprite? icon, Color ringColor, string title, string description, string effect = "") =>
        Show(id, icon, ringColor, null, 1, title, description, effect);

    public bool IsShown(string id) => Find(id) is not null;

    public void HideBuff(string id)
    {
        if (Find(id) is { } entry)
            Remove(entry);
    }

    public void ToggleCollapsed()
    {
        _collapsed = !_collapsed;
        if (rememberCollapsed)
            Prefs.Keep(PrefsCollapsed, _collapsed ? 1 : 0);
        ShowCollapsed(atOnce: false);
        _layoutDirty = true;
    }

    /// <summary>One block is enough. A block also takes the place of an older row of badges.</summary>
    private bool TakeOver()
    {
        if (Instance is { } other && other != this)
        {
            if (!IsBlockMode || other.IsBlockMode)
            {
                Log.Warning("[ActiveBuffsHudUI] Дубликат в сцене — лишний экземпляр уничтожен.", this);
                Node.Destroy();
                return false;
            }
            Log.Warning(
                $"[ActiveBuffsHudUI] В сцене и блок «Эффекты», и старый ряд иконок ({other.Node.Name}) — старый выключен. Удали его из сцены (тул Quarnby → HUD → Эффекты: 2).",
                this
            );
            other._oilPrice = null;
            other.Node.IsActive = false;
        }
        s_instance = this;
        return true;
    }

    private void Show(
        string id,
        Sprite? icon,
        Color ringColor,
        Func<float>? remaining,
        float total,
        string title,
        string description,
        string effect
    )
    {
        if (string.IsNullOrEmpty(id))
            return;
        if (iconsContainer.Live is not { } container || iconPrefab.Live is not { } template)
        {
            Log.Warning("[ActiveBuffsHudUI] Не заданы iconsContainer/iconPrefab — баф не показан.", this);
            return;
        }
        SetBlockShown(true);
        var known = Find(id);
        var entry = known ?? new BuffEntry(id, TakeIcon(container, template), ++_orderSeq);
        if (known is null)
            _active.Add(entry);
        entry.Remaining = remaining;
        entry.Total = total;
        entry.Title = title;
        entry.Description = description;
        var row = entry.Icon;
        row.Setup(id, icon, ringColor);
        row.SetTexts(title, effect.Length > 0 ? effect : description);
        row.SetTimerVisible(remaining is not null);
        if (remaining is not null)
            row.UpdateVisual(remaining(), total, pulseThresholdSeconds);
        if (known is null)
            row.PlayAppear();
        else
            row.PlayRefresh();
        if (_infoShownForId == id)
            FillInfo(entry);
        ApplyLayout();
    }

    private BuffEntry? Find(string id)
    {
        foreach (var entry in _active)
            if (entry.Id == id)
                return entry;
        return null;
    }

    private void UpdateTimes()
    {
        for (var i = _active.Count - 1; i >= 0; i--)
        {
            var entry = _active[i];
            if (entry.Remaining is not { } remaining)
                continue;
            var seconds = remaining();
            if (seconds > 0)
                entry.Icon.UpdateVisual(seconds, entry.Total, pulseThresholdSeconds);
            else
                Remove(entry);
        }
    }

    private BuffHudIconUI TakeIcon(Rectangle container, BuffHudIconUI template)
    {
        if (!_iconPool.TryPop(out var icon))
        {
            var copy = template.Node.Copy(container.Node);
            copy.Name = template.Node.Name;
            icon = copy.Get<BuffHudIconUI>()!;
            Listen(icon.OnClicked, ToggleInfo);
        }
        var rect = icon.Node.Rect;
        (rect.Position, rect.Angle, rect.Scale) = (Vector2.Zero, 0, Vector2.One);
        icon.Node.IsActive = true;
        icon.Node.SiblingIndex = container.Node.ChildCount;
        return icon;
    }

    private void Remove(BuffEntry entry)
    {
        _active.Remove(entry);
        entry.Icon.Node.IsActive = false;
        _iconPool.Push(entry.Icon);
        if (_infoShownForId == entry.Id)
            CloseInfo();
        _layoutDirty = true;
    }

    private void FollowOilPrice()
    {
        _oilPrice = OilPriceManager.Instance;
        if (_oilPrice is null)
            return;
        Listen(_oilPrice.OnHighDemandChanged, HighDemandChanged);
        if (_oilPrice.IsHighDemand)
            HighDemandChanged(true);
    }

    private void HighDemandChanged(bool isHigh)
    {
        const string id = "high_demand";
        if (!isHigh || _oilPrice.Live is not { } price)
        {
            HideBuff(id);
            return;
        }
        var percent = price.GetHighDemandBonusPercent();
        ShowTimedBuff(
            id,
            highDemandIcon,
            highDemandRingColor,
            () => _oilPrice.Live?.HighDemandRemaining ?? 0,
            price.HighDemandTotalDuration,
            Loc.GetOr("buff_high_demand_title", "Ажиотаж на нефть"),
            Loc.GetOr(
                "buff_high_demand_desc",
                "Спрос взлетел: цена нефти +{0}%. Успей продать нефть на НПЗ, пока ажиотаж не закончился!",
                percent
            ),
            Loc.GetOr("buff_high_demand_short", "Цена нефти +{0}%", percent)
        );
    }

    private void Retranslate()
    {
        _shownHidden = -1;
        _layoutDirty = true;
        if (_oilPrice.Live is { IsHighDemand: true })
            HighDemandChanged(true);
    }

    private static string Plain(int number) => number.ToString(CultureInfo.InvariantCulture);
}
