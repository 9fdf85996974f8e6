using Quarnby.Staging;

namespace Quarnby.Tests;

public sealed class TalentTreeWindowTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame();

    private static TalentTreePanelUI Panel => TalentTreePanelUI.Instance!;
    private static TalentTreeViewUI Board => Panel.treeView;

    public TalentTreeWindowTests()
    {
        ProfessionManager.Instance!.DebugSetLevel(ProfessionType.Oil, 3);
        _stage.OpenApp("App professions");
    }

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Staged_points_stop_at_the_level_are_lost_on_closing_and_kept_once_confirmed()
    {
        _stage.Tap("Node_oil_speed");
        _stage.Tap("FivePoints");
        Assert.Equal(3, Panel.Staged.TotalPending);
        _stage.Press(Key.Escape);
        Assert.Equal(0, Panel.Staged.TotalPending);

        TalentTreePanelUI.Open(ProfessionType.Oil);
        _stage.Run(0.5);
        _stage.Tap("Node_oil_speed");
        foreach (var key in (Key[])[Key.GamepadRightShoulder, Key.E, Key.E, Key.Q, Key.GamepadWest])
            _stage.Press(key);
        _stage.Kill();
        Assert.Equal(2, TalentManager.Instance!.GetRank("oil_speed"));
    }

    [Fact]
    public void The_wheel_zooms_around_the_mouse_and_panning_ends_at_the_edge()
    {
        var node = Interface.FindVisible("Node_mine_gold")!;
        var (at, far) = (node.ScreenArea.Centre, Board.Zoom);
        Input.FeedMouse(at, default);
        // As a touchpad turns it.
        for (var i = 0; i < 4; i++)
            _stage.Wheel(0.25f);
        Assert.Equal(far * Board.wheelZoomStep, Board.Zoom, 0.001f);
        Assert.True(Vector2.Distance(at, node.ScreenArea.Centre) < 1);

        _stage.Hold(Key.D, 3);
        Assert.Equal(TalentTree.Nodes.Max(static n => n.x) + Board.boundsPadding, Board.Centre.X, 1f);
    }
}
