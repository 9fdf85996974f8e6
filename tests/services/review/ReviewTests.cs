namespace Quarnby.Tests;

public sealed class ReviewTests
{
    [Fact]
    public void The_store_is_asked_one_request_at_a_time_until_it_takes_one()
    {
        using var run = new Run(withGame: true);
        var manager = run.Scene.Add("Review").Add<AppReviewManager>();
        var store = new Store();
        (int Launches, int Mark) AskTwice()
        {
            manager.TryRequestReview();
            manager.TryRequestReview();
            Run.Frames(5);
            return (store.Launches, Prefs.GetInt(AppReviewManager.PREF_KEY));
        }

        Assert.Equal((0, 0), AskTwice());
        (manager.service, store.Error) = (store, "busy");
        Assert.Equal((1, 0), AskTwice());
        store.Error = null;
        Assert.Equal((2, 1), AskTwice());
        Assert.Equal((2, 1), AskTwice());
    }

    private sealed class Store : IReviewService
    {
        public string? Error { get; set; }
        public int Launches { get; private set; }

        public Task<(object? Info, string? Error)> RequestReviewFlow() => Task.FromResult<(object?, string?)>((this, null));

        public Task<string?> LaunchReviewFlow(object? info)
        {
            Launches++;
            return Task.FromResult(Error);
        }
    }
}
