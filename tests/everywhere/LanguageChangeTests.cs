using System.Text.RegularExpressions;
using Quarnby.Staging;

namespace Quarnby.Tests;

public partial class LanguageChangeTests
{
    private static readonly string[] Prompts =
    [
        nameof(Interactable.PromptText),
        nameof(IItemSlotAction.ItemPromptText),
        nameof(IMultiInteractable.PrimaryPromptText),
        nameof(IMultiInteractable.SecondaryPromptText),
    ];

    /// <summary>Windows write their texts when they open.</summary>
    [Fact]
    public void Prompts_signs_and_the_HUD_follow_the_language_at_once()
    {
        using var stage = Stage.NewGame();
        PlayerWallet.Instance!.SetMoney(1_500_000);
        HarvestZoneController.All[0].SpawnPack(PlayerInteraction.Local!.Node.Position, Quaternion.Identity);
        LocalizationManager.Instance!.SetLanguage("ru");
        stage.Run(1);
        Assert.Contains(Told(), static told => IsRussian(told.Text));
        LocalizationManager.Instance.SetLanguage("ja");
        stage.Run(1);
        Findings.None(
            Told().Where(static told => IsRussian(told.Text)).Select(static told => $"{told.Where} still says \"{told.Text}\"").Distinct(),
            "keep what a text was written for in a Shown<T>, or write it anew at LocalizationManager.OnLanguageChanged."
        );
    }

    [Fact]
    public void What_an_area_offers_follows_the_language_while_one_stands_there()
    {
        using var stage = Stage.NewGame();
        Scenes.FindTagged("Player")!.Position = Scenes.Find<CarDealershipZone>()!.Get<Collider>()!.Bounds.Centre;
        stage.RunUntil(static () => InteractionOffers.GetBest(InteractionSlot.Building) is { Owner: CarDealershipZone });
        LocalizationManager.Instance!.SetLanguage("de");
        stage.RunFrames(3);
        Assert.Equal("Autohaus", InteractionOffers.GetBest(InteractionSlot.Building)!.Text);
    }

    private static bool IsRussian(string text) => TextsEverywhereTests.Cyrillic().IsMatch(text) || DecimalComma().IsMatch(text);

    [GeneratedRegex(@"\d,\d{1,2}(?!\d)")]
    private static partial Regex DecimalComma();

    private static IEnumerable<(string Where, string Text)> Told() =>
        Scenes
            .FindAll<Label>()
            .Where(static label => label.Node.GetInParents<WindowPanel>() is null)
            .Select(static label => (Interface.PathOf(label.Node), label.Text))
            .Concat(
                from point in Scenes.FindAll<Interactable>()
                from name in Prompts
                where point.GetType().GetProperty(name) is not null
                select ($"{point.GetType().Name}.{name}", (string)point.GetType().GetProperty(name)!.GetValue(point)!)
            );
}
