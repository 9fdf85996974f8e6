namespace Quarnby;

/// <summary>A store's question for a rating. Whether the player really sees it is the store's affair.</summary>
public interface IReviewService
{
    /// <returns>What to launch, or an error code.</returns>
    Task<(object? Info, string? Error)> RequestReviewFlow();

    /// <returns>An error code, or none.</returns>
    Task<string?> LaunchReviewFlow(object? info);
}
