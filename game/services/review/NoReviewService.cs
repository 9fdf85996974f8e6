namespace Quarnby;

/// <summary>Stands in for the store that this game doesn't come from.</summary>
public sealed class NoReviewService : IReviewService
{
    private const string Refusal = "not available";

    public Task<(object? Info, string? Error)> RequestReviewFlow() => Task.FromResult<(object?, string?)>((null, Refusal));

    public Task<string?> LaunchReviewFlow(object? info) => Task.FromResult<string?>(Refusal);
}
