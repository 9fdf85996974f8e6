using Quarnby.Staging;

namespace Quarnby.Tests;

public class StageHandsTests
{
    [Fact]
    public void Time_away_counts_from_the_last_frame_played()
    {
        using var stage = Stage.NewGame();
        stage.Run(5);
        var left = GameClock.UtcNowUnix;
        stage.Restart(away: TimeSpan.FromDays(3));
        Assert.Equal(left + (3 * 86400), GameClock.UtcNowUnix, tolerance: 3.0);
        stage.Kill(away: TimeSpan.FromHours(1));
        Assert.Equal(left + (3 * 86400) + 3600, GameClock.UtcNowUnix, tolerance: 6.0);
        Assert.Empty(CityTraffic.Instance!.Cars);
    }

    [Fact]
    public void Wheel_mouse_and_finger_move_a_list_and_a_field_takes_text()
    {
        using var stage = Stage.NewGame(scene: "Game");
        var window = Scenes.Active.Add("Window");
        window.Add<Canvas>(static c => c.Order = 1000);
        window.Add<Modal>();
        var list = Plate(window, "Rows", new(600, 400)).Add<ScrollView>(static s => s.HasInertia = false);
        list.Content = Plate(list.Node, "Content", new(600, 4000)).Rect;
        list.Offset = default;
        stage.RunFrames(2);
        var (middle, up) = (list.Node.Rect.ScreenArea.Centre, new Vector2(0, 100));
        foreach (
            var move in (Action[])
                [() => stage.Wheel(-1, over: "Rows"), () => stage.Drag("Rows", up), () => stage.Swipe(middle, middle + up)]
        )
        {
            var before = list.Offset.Y;
            move();
            Assert.InRange(list.Offset.Y - before, 90, 160);
        }

        var field = Plate(window, "Field", new(300, 60)).Add<TextInput>();
        Assert.Throws<StageException>(() => stage.Type("Oil"));
        stage.Touch("Field");
        stage.Type("Oil");
        Assert.Equal("Oil", field.Text);
    }

    private static Node Plate(Node parent, string name, Vector2 size)
    {
        var plate = new Node(name, parent);
        plate.Add<Image>(static i => i.CatchesTaps = true);
        plate.Rect.ExtraSize = size;
        return plate;
    }
}
