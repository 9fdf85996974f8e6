/*
 * Samples the lab window at one recipe's card, with the whole tree fitted in.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>The fullest card there is.</summary>
public sealed class ResearchWindow : WindowSample<ResearchLabPanelUI>
{
    public override void Open(Stage stage)
    {
        Panel.OpenAtRecipe("log_cabin");
        Panel.treeView.Fit();
    }
}
