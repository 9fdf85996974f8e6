namespace Quarnby;

// The button that offers a surge for a video.
public sealed partial class OilRefineryPanelUI
{
    private const string AdButtonObjectName = "AdHighDemandButton",
        AdSource = "sale_panel";
    private const float AdButtonWidth = 440,
        AdButtonHeight = 64,
        AdButtonGap = 24;
    private static readonly Color AdButtonTint = new(1, 0.79f, 0.31f),
        AdButtonInk = new(0.12f, 0.15f, 0.2f);

    private int _demandShownSeconds = -1;

    private void PrepareAdButton()
    {
        adHighDemandButton ??= panelRoot
            .GetAllInChildren<RewardedButtonUI>(evenInactive: true)
            .Find(static b => b.pointId == RewardedPointId.HighDemandCall);
        try
        {
            adHighDemandButton ??= BuildAdButton();
        }
        catch (Exception failure)
        {
            Log.Error("[OilRefineryPanelUI] Кнопка ажиотажа за рекламу не собрана: " + failure.Message, this);
            Log.Exception(failure, this);
        }
        adHighDemandButton?.Bind(static () => HighDemandAdOffer.Grant(AdSource), null);
    }

    private RewardedButtonUI? BuildAdButton()
    {
        if (!RewardedPointsManager.IsEnabledInBalance(RewardedPointId.HighDemandCall))
            return null;
        var parent = timerText.Node.Parent!;
        var made = RewardedButtonUI.CreateFromTemplate(
            sellButton,
            parent,
            AdButtonObjectName,
            RewardedPointId.HighDemandCall,
            "ad_btn_high_demand",
            "Вызвать ажиотаж (реклама)",
            showRemainingCount: true
        );
        if (made is null)
            return null;
        var rect = made.Node.Rect;
        rect.PlaceAt(Anchor.Centre);
        (rect.Scale, rect.ExtraSize) = (Vector2.One, new(AdButtonWidth, AdButtonHeight));
        var timer = timerText.Rect;
        rect.Position = new(0, timer.Position.Y - (timer.Pivot.Y * timer.Height) - AdButtonGap - (AdButtonHeight / 2));
        made.Node.SiblingIndex = int.MaxValue;
        if (made.Get<Image>() is { } ground)
            ground.Color = AdButtonTint;
        if (made.Node.GetInChildren<Label>(evenInactive: true) is { } label)
            label.Color = AdButtonInk;
        return made;
    }

    private void RefreshAdButton()
    {
        if (_sellInProgress)
        {
            adHighDemandButton.Live?.SetHostStatus(null);
            adHighDemandButton.Live?.SetHostVisible(false);
            _demandShownSeconds = -1;
        }
        else
            _demandShownSeconds = HighDemandAdOffer.Apply(adHighDemandButton, -1);
    }
}
