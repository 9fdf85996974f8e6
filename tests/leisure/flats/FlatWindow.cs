/*
 * Samples the apartment panel for the owner of unit 2, which PutUpNeighbours leaves free.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class FlatWindow : WindowSample<ApartmentPanelUI>
{
    public override Func<Stage> OwnStage => static () => FlatPlay.AsOwner(unit: 2);

    public override void Fill(Stage stage) => stage.PutUpNeighbours();

    public override void Open(Stage stage) => Panel.Open();
}
