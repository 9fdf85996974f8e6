namespace Quarnby;

/// <summary>The others of the party at the HUD's left edge: where they are, what they have loaded, and how far the order is.</summary>
public sealed partial class PartyHudColumnUI : Widget
{
    public const float ColumnWidth = 325,
        HeaderHeight = 36,
        RowHeight = 62,
        RowSpacing = 6,
        OrderLineHeight = 44;

    private const float RefreshPeriod = 0.25f;
    private const int DockOrder = 0;

    /// <summary>It goes to the dock, and is switched off without a party.</summary>
    public Rectangle visualRoot = null!;
    public Label titleText = null!;
    public Label leaderText = null!;
    public Button openButton = null!;
    public RowList<PartyMemberRowUI> rows = null!;
    public Button emptySlotButton = null!;
    public Node orderRoot = null!;
    public Label orderText = null!;
    public Label orderCountText = null!;
    public Image orderFill = null!;

    private readonly List<PartyManager.Member> _others = new(PartyManager.MaxMembers);
    private RefreshTimer _refresh;
    private bool _isStale = true;
    private Shown<(string, int)> _order;

    public static PartyHudColumnUI? Instance => Sole<PartyHudColumnUI>.Instance;

    protected override bool Admit() => Sole<PartyHudColumnUI>.Admit(this);

    protected override void Dismiss() => Sole<PartyHudColumnUI>.Dismiss(this);

    protected override void Prepare()
    {
        Listen(openButton.Clicked, PartyPanelUI.Toggle);
        Listen(emptySlotButton.Clicked, static () => RoomPlayersPanelUI.Toggle(PartyUiBuild.ResolveFrontCanvas()));
        visualRoot.Node.IsActive = false;
    }

    protected override void Started()
    {
        Listen(PartyManager.Instance?.OnPartyChanged, MarkStale);
        Listen(LocalizationManager.OnLanguageChanged, MarkStale);
        HudLeftDock.Instance?.Attach(visualRoot, DockOrder);
    }

    protected override void Frame()
    {
        if (_isStale || (visualRoot.Node.IsActive && _refresh.IsDue(RefreshPeriod)))
            Refresh();
    }

    protected override void Destroyed() => visualRoot.Live?.Node.Destroy();

    internal static string LeaderLine(PartyManager party) =>
        party.IsLeader ? Loc.GetOr("party_hud_leader_you", "лидер: вы") : Loc.GetOr("party_hud_leader", "лидер: {0}", party.LeaderNick);

    private void MarkStale() => _isStale = true;

    private void Refresh()
    {
        var hasChanged = _isStale;
        _isStale = false;
        visualRoot.Node.IsActive = PartyManager.Instance is { IsAtWork: true };
        if (PartyManager.Instance is not { IsAtWork: true } party)
            return;
        if (hasChanged)
            ShowParty(party);
        for (var i = 0; i < _others.Count; i++)
            rows[i].Show(_others[i], party, nameWithClass: false);
        ShowOrder(PartyOrderManager.Instance?.Active);
        FitIntoDock(mayInvite: party is { IsLeader: true, MemberCount: < PartyManager.MaxMembers });
    }

    private void ShowParty(PartyManager party)
    {
        titleText.Text = Loc.Line($"{Loc.GetOr("party_hud_title", "Пати")} {$"{party.MemberCount}/{PartyManager.MaxMembers}"}");
        leaderText.Text = LeaderLine(party);
        _others.Clear();
        _others.AddRange(party.Members.Where(static member => !member.isSelf));
        rows.Show(_others, static (row, _) => row.ResetState());
        emptySlotButton.Node.SiblingIndex = int.MaxValue;
        orderRoot.SiblingIndex = int.MaxValue;
        _order = default;
    }

    private void ShowOrder(PartyOrderManager.OrderState? order)
    {
        orderRoot.IsActive = order is not null;
        if (order is null || !_order.Changes((order.instanceId, order.DeliveredTotal)))
            return;
        var name = PartyOrderNPC.FindByNpcId(order.npcId)?.Data?.DisplayName ?? order.Data.LocalizedTitle;
        orderText.Text = Loc.GetOr("party_hud_order", "Артель · {0}", name);
        orderCountText.Text = $"{order.DeliveredTotal}/{order.RequiredTotal}";
        orderFill.FillAmount = order.RequiredTotal < 1 ? 0 : (float)order.DeliveredTotal / order.RequiredTotal;
    }

    /// <summary>Above the driver's instruments the slot gives way first; then the column is cut after the last row that fits.</summary>
    private void FitIntoDock(bool mayInvite)
    {
        const float step = RowHeight + RowSpacing;
        var room = HudLeftDock.Instance is { IsCompact: true } dock ? dock.RoomFrom(visualRoot) : float.PositiveInfinity;
        var height = HeaderHeight + (rows.Count * step) + (orderRoot.IsActive ? RowSpacing + OrderLineHeight : 0);
        emptySlotButton.Node.IsActive = mayInvite && height + step <= room;
        if (emptySlotButton.Node.IsActive)
            height += step;
        else if (height > room)
            height = HeaderHeight + (step * Math.Max(1, MathF.Floor((room - HeaderHeight) / step)));
        visualRoot.Height(height);
    }
}
