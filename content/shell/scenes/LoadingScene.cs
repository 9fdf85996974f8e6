/*
 * Builds the scene with the loading bar: over the title picture lie a heading, a percentage and a
 * bar, and all three are handed to a controller.
 */
using static Quarnby.Content.Elements;

namespace Quarnby.Content;

public sealed class LoadingScene : SceneRecipe
{
    private const float BarWidth = 720;

    public override string Name => SceneTransition.LoadingSceneName;

    public override void Build(Scene scene)
    {
        AddLocalization(scene);
        var title = Text("Загрузка", 24);
        var percent = Text("", 24, weight: FontWeight.Bold);
        var bar = Bar(10, Theme.Gold, out var fill, Theme.BarTrackOverWorld).Width(BarWidth);
        // The picture is set full, for the slider is given the fill's rectangle as its fill area,
        // not its amount.
        fill.FillAmount = 1;
        var progress = bar.Node.Add<Slider>(slider =>
            (slider.FillArea, slider.Tints, slider.IsInteractable) = (fill.Rect, Tints.None, false)
        );
        TitleScreen.AddTo(scene, Column(16, Row(0, title, Space(), percent), bar).At(Anchor.Bottom, 0, 46));
        scene.Add("Loading").Add<LoadingSceneController>(c => (c.progressSlider, c.percentText, c.titleText) = (progress, percent, title));
    }

    /// <summary>Whichever scene comes first brings it.</summary>
    internal static void AddLocalization(Scene scene)
    {
        // Only where no instance exists yet is a manager added, so each scene may call this.
        if (LocalizationManager.Instance is null)
            scene.Add("[Localization]").Add<LocalizationManager>();
    }
}
