using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>Research for the tests of what it opens.</summary>
internal static class Lab
{
    public static ResearchLabManager Manager => ResearchLabManager.Instance!;

    /// <summary>All of it, as a gift.</summary>
    public static void KnowEverything() => Manager.DebugResearchAll();

    /// <summary>Pays for these nodes in turn at the lab's window, and stays away until each is done.</summary>
    public static void Research(this Stage stage, params string[] nodeIds)
    {
        foreach (var id in nodeIds)
        {
            stage.Order(id);
            stage.Press(Key.Escape);
            if (Manager.IsResearching)
                stage.Restart(away: TimeSpan.FromSeconds(Manager.RemainingSeconds));
            stage.Run(0.2);
            Assert.Equal((id, ResearchLabManager.ProjectState.Researched), (id, StateOf(id)));
        }
    }

    /// <summary>Presses the one button of a node's card, and leaves the window open.</summary>
    public static void Order(this Stage stage, string nodeId)
    {
        var window = ResearchLabPanelUI.Instance!;
        if (!window.IsOpen)
            window.Open();
        stage.Run(0.5);
        window.treeView.ShowAt(Manager.FindEntryById(nodeId));
        stage.RunFrames(1);
        stage.Tap(ResearchTree.NodeObjectPrefix + nodeId);
        stage.Tap("ResearchAction");
        stage.Run(0.1);
    }

    public static ResearchLabManager.ProjectState StateOf(string nodeId) => Manager.GetEntryState(Manager.FindEntryById(nodeId));
}
