/*
 * Runs the store's two steps for a rating: the result of RequestReviewFlow is handed to
 * LaunchReviewFlow, and an error in either ends the routine. PREF_KEY is written after both
 * succeed, so a refused request may be tried again.
 */
namespace Quarnby;

/// <summary>Asks for a rating until the store has taken the request once.</summary>
public sealed class AppReviewManager : Manager<AppReviewManager>
{
    public const string PREF_KEY = "AppReviewRequested";

    public IReviewService service = new NoReviewService();

    private Routine? _request;

    protected override void Created() => Node.KeepAcrossScenes();

    public void TryRequestReview()
    {
        // A request still running blocks a second one; a finished one doesn't.
        if (Prefs.GetInt(PREF_KEY) != 1 && _request is not { IsDone: false })
            _request = Run(RequestReview());
    }

    private IEnumerator<Wait> RequestReview()
    {
        var request = service.RequestReviewFlow();
        yield return Wait.For(request);
        if (request.Result.Error is { } refusal)
        {
            Log.Warning($"[AppReview] RequestReviewFlow failed: {refusal}");
            yield break;
        }
        var launch = service.LaunchReviewFlow(request.Result.Info);
        yield return Wait.For(launch);
        if (launch.Result is { } failure)
        {
            Log.Warning($"[AppReview] LaunchReviewFlow failed: {failure}");
            yield break;
        }
        Prefs.Keep(PREF_KEY, 1);
    }
}
