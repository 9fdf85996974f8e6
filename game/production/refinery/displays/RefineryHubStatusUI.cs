namespace Quarnby;

/// <summary>The sign of the hub: what it holds, and what the hose gives.</summary>
public sealed class RefineryHubStatusUI : RefinerySign
{
    public RefineryProductHub? hub;
    public Label? titleText,
        statusText,
        countersText;

    protected override RefineryController? Source => hub.Live?.Refinery;

    protected override void Created()
    {
        base.Created();
        hub ??= Node.GetInParents<RefineryProductHub>();
    }

    protected override void Refresh()
    {
        if (hub.Live is not { } tank)
            return;
        titleText.Show(Loc.GetOr("refinery_hub_title", "Цистерна"));
        if (!tank.HasAnyProduct)
        {
            statusText.Show(Loc.GetOr("refinery_hub_sign_empty", "Пусто — перелей бочки"), idleColor);
            countersText.Show("");
            return;
        }
        var sections = tank
            .Products.Where(p => tank.GetAmount(p) > 0)
            .Select(p => Loc.Line($"{ResourceWarehouse.NameOf(p)} {tank.GetAmount(p)}"));
        statusText.Show(string.Join(" · ", sections), readyColor);
        countersText.Show(Loc.GetOr("refinery_hub_sign_hose", "Шланг: {0}", ResourceWarehouse.NameOf(tank.SelectedProduct)));
    }
}
