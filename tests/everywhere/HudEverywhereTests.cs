using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>The HUD is no window, so <see cref="WindowsEverywhereTests"/> doesn't read it.</summary>
public sealed class HudEverywhereTests
{
    [Fact]
    public void No_text_of_the_HUD_is_cut_off_in_any_language_for_any_class()
    {
        using var stage = Stage.NewGame();
        stage.Run(1);
        // The most that there can be.
        Scenes.Find<OilRigHudWidget>()!.countText!.Text = "18/19";
        var card = Scenes.Find<CharacterBonusOverlayUI>()!;
        var cut = new List<string>();
        foreach (var language in LocalizationManager.SupportedLanguages)
        {
            LocalizationManager.Instance!.SetLanguage(language.Code);
            foreach (var one in CharacterBonusManager.Instance!.AllCharacters)
            {
                CharacterBonusManager.Instance.SetCharacter(one);
                card.Refresh();
                stage.RunFrames(2);
                cut.AddRange(
                    Scenes
                        .FindAll<Label>()
                        .Where(static label => label.IsCut && label.Node.GetInParents<Canvas>() is { Root.IsInWorld: false })
                        .Select(label => $"in {language.Code}, \"{label.Text}\" ({Interface.PathOf(label.Node)})")
                );
            }
        }
        Findings.None(cut, "give it room, or let it wrap or shrink.");
    }
}
