using static Quarnby.Content.Elements;

namespace Quarnby.Content;

/// <summary>The panel of the crude sale, below the task's card. It leaves the truck in sight, whose barrels vanish one by one.</summary>
internal static class SaleLayout
{
    private const float Width = 600;

    [JoinsScreen(ScreenLayer.Windows)]
    public static Rectangle Panel()
    {
        var ui = new Node("SalePanel").Add<OilRefineryPanelUI>();
        var name = Text("", 30, weight: FontWeight.Bold).Named("Title").Grow();
        var close = IconButton("cross").Named("Cancel");
        ui.sellButtonText = Text("", 30, weight: FontWeight.SemiBold);
        ui.sellButton = Button(ButtonStyle.Accent, 96, Icon("coins", 36), ui.sellButtonText).Named("Sell");
        ui.calculationText = Text("", 20, Theme.Text2).Centred();
        ui.totalPriceText = Text("", 64, weight: FontWeight.Bold).Centred();
        var (surge, banner) = (SurgeLine(18, out ui.bonusText), SurgeLine(24, out ui.highDemandBannerText));
        (ui.bonusContainer, ui.highDemandBanner) = (surge.Node, banner.Node);
        ui.adHighDemandButton = VideoLayout.VideoButton(RewardedPointId.HighDemandCall, "ad_btn_high_demand");
        var card = Column(
            16,
            Row(12, Icon("factory", 36, Theme.Gold), name, FaqLayout.AskAbout("selling"), close),
            PriceCard(out ui.pricePerUnitText, out ui.trendArrowImage, out ui.timerText),
            LoadCard(out ui.cargoCountText, out ui.cargoSlider, out ui.tankAmountText, out ui.oilAmountText),
            surge,
            Column(4, ui.calculationText, ui.totalPriceText),
            banner,
            ui.adHighDemandButton,
            ui.sellButton
        );
        card.Add<ClearsView>();
        return ui.Around(
            Framed(card.Padded(24).Width(Width).At(Anchor.TopRight, Theme.ScreenEdge, MissionCardLayout.Below).OnWindow(), name, close)
        );
    }

    [JoinsScreen(ScreenLayer.Notices)]
    public static Rectangle Effects()
    {
        var ground = Area().Named("SaleEffects").Fill();
        return ground
            .With(
                (SellEffectsController effects) =>
                {
                    effects.effectsCanvas = ground;
                    effects.moneyIconPrefab = Icon("money", 44).Node;
                    effects.barrelDisappearVFX = MakePuff();
                }
            )
            .With(static (MoneyTarget _) => { });
    }

    private static Row PriceCard(out Label price, out Image arrow, out Label timer) =>
        Row(
                12,
                Icon("barrel_full", 44),
                Column(2, Text("", 30, weight: FontWeight.Bold).Out(out price), Text("", 18, Theme.Text2).Out(out timer)).Grow(),
                // It points right, and is turned up or down.
                Icon("arrow_right", 36).Out(out arrow)
            )
            .Padded(16)
            .OnCard();

    private static Column LoadCard(out Label places, out Slider load, out Label tank, out Label units)
    {
        var bar = Bar(8, Theme.Progress, out var fill);
        fill.FillAmount = 1;
        load = bar.Node.Add<Slider>(slider => (slider.FillArea, slider.Tints, slider.IsInteractable) = (fill.Rect, Tints.None, false));
        return Column(
                10,
                Row(12, Icon("truck", 28), Text("", 20).Grow().Out(out units), Text("", 24, weight: FontWeight.Bold).Out(out places)),
                bar,
                Text("", 20).Out(out tank)
            )
            .Padded(16)
            .OnCard();
    }

    private static Row SurgeLine(float size, out Label text) =>
        Row(10, Icon("trend_up", size * 1.25f, Theme.Good), Text("", size, Theme.Good, FontWeight.Bold).Out(out text))
            .Padded(new(16, 8))
            .Aligned(Anchor.Centre)
            .On(Theme.Good.WithAlpha(0.14f), Theme.Corners.Tile)
            .Named("Surge");

    private static Node MakePuff()
    {
        var puff = new Node("Puff");
        puff.Add<BurstOnWake>();
        puff.Add<ParticleEmitter>(static p =>
        {
            p.IsEmitting = false;
            p.Life = 0.7f;
            p.Size = 0.35f;
            p.Growth = 2.6f;
            p.Speed = 1.4f;
            p.Spread = 60;
            p.Width = 0.3f;
            p.Color = new(0.95f, 0.92f, 0.84f, 0.6f);
        });
        return puff;
    }
}
