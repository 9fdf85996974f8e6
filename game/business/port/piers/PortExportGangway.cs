namespace Quarnby;

/// <summary>Tells how far the batch is, sends the ship, and speeds up its voyage. Its second action opens the port's window.</summary>
public sealed class PortExportGangway : PierPoint<PortExportGangway.Status>, IMultiInteractable
{
    public enum View
    {
        Unavailable = 0,
        Empty = 1,
        Loading = 2,
        Ready = 3,
        AtSea = 4,
    }

    public readonly record struct Status(View View, ExportGoodData? Good, int Loaded, int Payout, long Seconds);

    public override bool IsAvailable => Port is not null;
    public override int FocusPriority => ResolveView(Port) is View.Ready or View.AtSea ? 0 : HintPriority;

    public override InteractionIcon PromptIcon =>
        ResolveView(Port) switch
        {
            View.Unavailable => InteractionIcon.Locked,
            View.Ready => IconOr(InteractionIcon.Transfer),
            View.AtSea => InteractionIcon.InProgress,
            _ => InteractionIcon.Blocked,
        };

    public string PrimaryPromptText => PromptText;
    public InteractionIcon PrimaryPromptIcon => PromptIcon;
    public bool HasSecondaryAction => PortUI.HasPortPanel;
    public string SecondaryPromptText => Loc.GetOr("port_prompt", "Порт");
    public InteractionIcon SecondaryPromptIcon => InteractionIcon.OpenPort;

    protected override Status Shown =>
        Port is { } port
            ? new(
                ResolveView(port),
                port.ActiveExport,
                port.ExportLoaded,
                port.GetBatchPayout(port.ActiveExport),
                port.TankerRemainingSeconds
            )
            : default;

    public static View ResolveView(PortTradeManager? port) =>
        port switch
        {
            null or { IsTradeAvailable: false } => View.Unavailable,
            { IsTankerBusy: true } => View.AtSea,
            { CanSendTanker: true } => View.Ready,
            { ExportLoaded: < 1 } => View.Empty,
            _ => View.Loading,
        };

    public override void Interact(PlayerInteraction player)
    {
        if (Port is not { } port)
            return;
        var view = ResolveView(port);
        if (view == View.AtSea)
            port.RequestTankerSpeedUp();
        else if (view != View.Ready)
            Explain();
        else if (!port.TrySendTanker(out var error))
            HudHintToastUI.Instance?.Show(error);
    }

    public void PrimaryInteract(PlayerInteraction player) => Interact(player);

    public void SecondaryInteract(PlayerInteraction player) => PortUI.OpenPort();

    protected override string BuildPrompt(Status shown) =>
        shown switch
        {
            { View: View.Empty } => Loc.GetOr("port_gangway_empty", "Судно ждёт груз на экспорт"),
            { View: View.Loading, Good: var good } => Loc.GetOr(
                "port_gangway_loading",
                "Партия: {0} {1}/{2}",
                good is null ? "" : PortBerthTexts.Name(good.resourceType),
                shown.Loaded,
                good?.batchUnits ?? 0
            ),
            { View: View.Ready } => Loc.GetOr(
                "port_gangway_send",
                "Отправить судно → {0} · ${1:N0}",
                shown.Good!.CountryName,
                shown.Payout
            ),
            { View: View.AtSea } => Loc.GetOr(
                "trade_dock_tanker_timer",
                "В рейсе {0:00}:{1:00} — ускорить",
                shown.Seconds / 60,
                shown.Seconds % 60
            ),
            _ => PortBerthTexts.Closed,
        };
}
