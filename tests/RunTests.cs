/*
 * Shows that an exception in a component's Frame lets the frames go on and comes out as a
 * StageException when the Run is disposed.
 */
using Quarnby.Staging;

namespace Quarnby.Tests;

public class RunTests
{
    private sealed class Broken : Component
    {
        protected override void Frame() => throw new InvalidOperationException("broken on purpose");
    }

    [Fact]
    public void A_component_that_throws_fails_the_test()
    {
        // No using here: Dispose is the call that has to throw.
        var run = new Run();
        run.Scene.Add("thing").Add<Broken>();
        Run.Frames(3);
        Assert.Contains("broken on purpose", Assert.Throws<StageException>(run.Dispose).Message);
    }
}
