/*
 * Plays the demo scene through key presses, clicks and button taps, and checks the renderer's
 * counts of instances and chunks after them. Each test starts with a fresh stage, presses Space
 * and then compares against the count it finds there, so it does not depend on how much the scene
 * holds. Disposing the stage ends the game.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

/// <summary>The renderer's demo scene, by its keys and buttons. Without a window its books are kept all the same.</summary>
public sealed class InstanceDemoTests : IDisposable
{
    private readonly Stage _stage = Stage.NewGame(scene: "RendererDemo");

    private static KelvaneRenderer Renderer => KelvaneRenderer.Instance!;
    private static int Instances => Enumerable.Range(0, Renderer.PrototypeCount).Sum(Renderer.GetPrototypeInstanceCount);

    public void Dispose() => _stage.Dispose();

    [Fact]
    public void Trees_are_felled_and_planted_also_after_the_sources_were_switched_off_and_on()
    {
        _stage.Press(Key.Space);
        var land = Scenes.Find<Landscape>()!;
        // The position of a tree is a fraction of the land's size, so it is scaled before the
        // land's own place is added.
        var foot = land.Position + (land.Data!.Trees![0].Position * land.Data.Size);
        Camera.Main!.Node.Position = foot + new Vector3(0, 20, -10);
        Camera.Main.Node.LookAt(foot);
        // Small enough that one click fells a single tree, as the count below demands.
        Scenes.Find<TerrainTreeChopper>()!.destroyRange = 0.5f;
        _stage.Run(0.2);

        // The second round repeats the felling on what the sources registered anew. Count and
        // pixel are read afresh in each.
        for (var round = 0; round < 2; round++)
        {
            var (before, pixel) = (Instances, Camera.Main.ToScreen(foot));
            _stage.Click(new(pixel.X, pixel.Y));
            Assert.Equal(before - 1, Instances);
            _stage.Press(Key.MouseRight);
            Assert.Equal(before, Instances);

            _stage.Press(Key.T);
            Assert.Equal((0, 0), (Instances, Renderer.AllocatedChunkCount));
            _stage.Press(Key.T);
            // Gives the sources time to fill up again before the next round counts.
            _stage.Run(0.2);
        }
    }

    [Fact]
    public void Every_key_and_button_works_and_what_is_scattered_stays_in_its_box()
    {
        _stage.Press(Key.Space);
        var (example, before) = (Scenes.Find<KelvaneRegistererExample>()!, Instances);
        foreach (var key in (Key[])[Key.M, Key.Equal, Key.M, Key.Minus, Key.M, Key.O, Key.C])
            _stage.Press(key);
        foreach (var button in (string[])["Empty chunk", "Add one", "Delete", "Grid chunk", "Remove one", "Paint", "Resize", "Scatter"])
            _stage.Tap(button);

        Assert.Equal(before + 1 + 63, Instances);
        // The scattered chunk is recognised by its 63 instances; Last throws if there is none.
        var scattered = Enumerable.Range(0, Renderer.ChunkCapacity).Last(id => Renderer.GetChunkInstanceCount(id) == 63);
        Assert.True(Renderer.GetChunkBounds(scattered).Contains(example.Node.Position));

        _stage.Tap("Shut down");
        // Tapped between the shutdown and the new registration, this must leave the total one
        // above the start.
        _stage.Tap("Grid chunk");
        _stage.Tap("Register");
        Assert.Equal(before + 1, Instances);
    }
}
