using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class ChoiceWindow : WindowSample<ChoiceListUI>
{
    public override void Open(Stage stage) =>
        Panel.Open(
            ChoiceListUI.OfferText,
            Enumerable.Range(1, 20).Select(static i => new Choice($"{i}", static () => { }, IsAllowed: i < 18))
        );
}
