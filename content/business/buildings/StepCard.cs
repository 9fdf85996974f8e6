using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>What the next step brings and costs: upgrading a building and renting room look the same.</summary>
internal sealed class StepCard
{
    public readonly Label Title = Amount("", 24),
        Level = Text("", 20, Theme.Gold, FontWeight.SemiBold),
        EffectLabel = Text("", 20, Theme.Text2),
        Current = Amount("", 22),
        Next = Amount("", 22, Theme.Good),
        BuyText = Text("", 22, weight: FontWeight.SemiBold),
        Status = Text("", 18, Theme.Text2).But(static text => text.Wraps = true);
    public readonly Image Arrow = Icon("arrow_right", 20, Theme.Text2);
    public readonly CostChipsRowUI Chips;
    public readonly Button Buy;
    public readonly Row Effect;
    public readonly Column Content;

    public StepCard(string buttonName)
    {
        Buy = Button(ButtonStyle.Accent, 72, BuyText).Named(buttonName);
        Effect = Row(8, EffectLabel.Grow(), Current, Arrow, Next);
        Content = Column(12, Title, Level, Effect, CostChips(out Chips), Buy, Status).Padded(20).OnCard();
    }

    public static BuildingUpgradeBlockUI ForLevelOf(BuildingType type)
    {
        var card = new StepCard("Upgrade");
        return Column(0, card.Content)
            .Add<BuildingUpgradeBlockUI>(block =>
            {
                block.sourceKind = BuildingUpgradeBlockUI.SourceKind.BuildingLevel;
                block.buildingType = type;
                (block.contentRoot, block.titleText, block.levelText) = (card.Content.Node, card.Title, card.Level);
                block.effectRoot = card.Effect.Node;
                block.effectLabelText = card.EffectLabel;
                block.effectArrow = card.Arrow.Node;
                (block.effectCurrentText, block.effectNextText, block.costChips) = (card.Current, card.Next, card.Chips);
                (block.upgradeButton, block.upgradeButtonText, block.statusText) = (card.Buy, card.BuyText, card.Status);
            });
    }
}
