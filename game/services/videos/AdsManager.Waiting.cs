namespace Quarnby;

// A request that found no video ready.
public sealed partial class AdsManager
{
    /// <summary>How long it waits while the service is still starting.</summary>
    public float firstTapTimeoutSeconds = 25;
    public float nonLazyTapTimeoutSeconds = 8;

    /// <summary>Ends the wait, of any placement when none is named. Its caller hears nothing.</summary>
    public bool CancelPendingRewarded(string? placement = null)
    {
        if (Waiting is not { } request || (placement is not null && placement != request.Placement))
            return false;
        Fail(request, FailCancelled, tellsCaller: false);
        return true;
    }

    /// <summary>So that no video jumps at a player who has long left its button. False when that placement doesn't wait.</summary>
    public bool SetPendingRewardedGuard(string placement, Func<bool>? stillWanted)
    {
        if (Waiting is not { } request || request.Placement != placement)
            return false;
        request.StillWanted = stillWanted;
        return true;
    }

    private void BeginPendingShow(Request request)
    {
        _request = request;
        request.Patience = Math.Max(1, _initCompleted ? nonLazyTapTimeoutSeconds : firstTapTimeoutSeconds);
        Note($"ShowRewarded({request.Placement}): ролик не готов, ждём до {request.Patience:F0}с");
        service.Load();
        HudHintToastUI.Instance?.Show(Loc.GetOr("ad_loading", "Загружаем рекламу…"));
        OnRewardedAvailabilityChanged.Raise();
    }

    private void GoOnWaiting()
    {
        if (Waiting is not { } request || DropPendingIfUnwanted(request))
            return;
        if (IsRewardedReady)
            StartShow(request);
        else if (request.Age >= request.Patience)
        {
            Warn($"ShowRewarded({request.Placement}): ролик не загрузился за {request.Patience:F0}с — onNotRewarded");
            Fail(request, FailLoadTimeout);
        }
    }

    private bool DropPendingIfUnwanted(Request request)
    {
        try
        {
            if (request.StillWanted?.Invoke() ?? true)
                return false;
            Note($"ShowRewarded({request.Placement}): кнопки больше нет на экране — ожидание снято");
        }
        catch (Exception failure)
        {
            Warn($"Условие ожидания ролика упало — ожидание снято: {failure.Message}");
        }
        Fail(request, FailCancelled);
        return true;
    }
}
