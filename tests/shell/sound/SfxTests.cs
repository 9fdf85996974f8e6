namespace Quarnby.Tests;

public sealed class SfxTests : IDisposable
{
    private readonly Run _run = new(withGame: true);

    public void Dispose() => _run.Dispose();

    private static List<SoundSource> Playing() => Scenes.FindAll<SoundSource>().FindAll(static s => s.IsPlaying);

    [Fact]
    public void Ten_sounds_have_a_place_at_once_and_the_eleventh_replaces_the_oldest()
    {
        for (var i = 0; i < 11; i++)
            GameSfx.Play3D("barrel_drop", new(i, 0, 0), 0.5f);
        Assert.Equal([10, 1, 2, 3, 4, 5, 6, 7, 8, 9], Playing().Select(static s => s.Node.Position.X));
        GameSfx.Play3D("no such sound", default);
    }

    [Fact]
    public void A_refused_repeat_does_not_lengthen_the_pause()
    {
        var played = new List<bool>();
        for (var i = 0; i < 3; i++)
        {
            GameSfx.Play3D("rig_barrel_spawn", new(played.Count + 1, 0, 0), minInterval: 0.5f);
            played.Add(Playing().Exists(s => s.Node.Position.X == played.Count + 1));
            Run.Frames(15);
        }
        Assert.Equal([true, false, true], played);
    }

    [Fact]
    public void A_running_sound_follows_its_channel()
    {
        var loop = GameSfx.CreateLoop3D("rig_drilling_loop", _run.Scene.Add("rig"), 0.4f)!;
        GameSfx.SfxVolume = 0.5f;
        Assert.Equal(0.2f, loop.Volume);
        loop.Node.Destroy();
        Run.Frames(1);
        GameSfx.SfxVolume = 2;
        Assert.Equal(1, GameSfx.SfxVolume);
        Assert.Null(GameSfx.CreateLoop3D("no such sound", _run.Scene.Add("rig")));
    }

    [Fact]
    public void Ambience_fades_with_the_player_s_coming_and_going()
    {
        var zone = _run.Scene.Add("zone").Add<BoxCollider>(static box => box.Size = new(4)).Add<AmbienceZone>();
        var player = _run.Scene.Add("player");
        player.Tag = "Player";
        player.Position = new(20, 0, 0);
        player.Add<BoxCollider>();
        player.Add<Body>(static body => body.IsKinematic = true);
        Run.Frames(10);
        Assert.Empty(Playing());
        player.Position = Vector3.Zero;
        Run.Frames(60);
        Assert.Equal(zone.volume, Assert.Single(Playing()).Volume);
        player.Position = new(20, 0, 0);
        Run.Frames(60);
        Assert.Empty(Playing());
    }
}
