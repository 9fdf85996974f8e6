namespace Quarnby;

/// <summary>How much of one good a party's order has.</summary>
public sealed class PartyOrderRequirementRowUI : Widget
{
    public Image icon = null!;
    public Label nameText = null!;
    public Image barFill = null!;
    public Label countText = null!;

    /// <summary>Over the fill, the last one on top: together they split it in the contributors' colours.</summary>
    public RowList<Image>? parts;

    public void Show(PartyOrderManager.OrderState order, int index)
    {
        var (type, delivered, required) = (order.GetType(index), order.GetDelivered(index), order.GetRequired(index));
        icon.ShowResource(type);
        nameText.Text = ResourceWarehouse.NameOf(type);
        barFill.FillAmount = ShareOf(delivered);
        countText.Text = $"{delivered} / {required}";
        // The order doesn't say who brought which of several goods.
        var contributors = order.RequirementCount == 1 ? order.contribUnits.Count : 0;
        parts?.Show(
            Enumerable.Range(0, contributors).Reverse(),
            (part, i) => (part.Color, part.FillAmount) = (PartyUiBuild.MemberColor(i), ShareOf(order.contribUnits.Take(i + 1).Sum()))
        );

        float ShareOf(int units) => required < 1 ? 0 : (float)units / required;
    }
}
