namespace Quarnby;

// One update serves all terrains, within budgets that they share. First each finishes and releases, then each begins new work; who comes
// first changes with every cycle.
public sealed partial class TerrainKelvaneRegisterer
{
    private static readonly List<TerrainKelvaneRegisterer> s_streamingRegisterers = [],
        s_streamingSnapshot = [];
    private static uint s_streamingTurnFrame,
        s_budgetResetFrame;
    private static int s_streamingTurn,
        s_extractBudget,
        s_unloadBudget,
        s_pendingJobCount;
    private static bool s_updatingStreaming,
        s_deferDetailScheduling;

    private bool _detailQueuesPrepared;

    private static void UpdateDetailStreaming()
    {
        if (s_updatingStreaming || s_streamingRegisterers.Count == 0)
            return;
        s_updatingStreaming = true;
        s_streamingSnapshot.AddRange(s_streamingRegisterers);
        try
        {
            var cycle = s_streamingSnapshot[0].KelvaneSystem!.RenderCycleCounter;
            if (cycle != s_streamingTurnFrame)
            {
                s_streamingTurnFrame = cycle;
                s_streamingTurn = (s_streamingTurn + 1) % s_streamingSnapshot.Count;
            }
            s_deferDetailScheduling = true;
            GiveEachItsTurn(static registerer => registerer.OnStreamingPositionsReady());
            s_deferDetailScheduling = false;
            GiveEachItsTurn(static registerer => registerer.ScheduleIfPrepared());
        }
        finally
        {
            s_streamingSnapshot.Clear();
            s_updatingStreaming = s_deferDetailScheduling = false;
        }
    }

    private static void GiveEachItsTurn(Action<TerrainKelvaneRegisterer> step)
    {
        for (var i = 0; i < s_streamingSnapshot.Count; i++)
        {
            var registerer = s_streamingSnapshot[(i + s_streamingTurn) % s_streamingSnapshot.Count];
            try
            {
                if (registerer is { IsDestroyed: false, _detailsInitialized: true })
                    step(registerer);
            }
            catch (Exception failure)
            {
                registerer._detailQueuesPrepared = false;
                Log.Exception(failure, registerer);
            }
        }
    }

    private static void ResetStreaming()
    {
        s_streamingRegisterers.Clear();
        s_streamingSnapshot.Clear();
        s_jobBufferPool.Clear();
        s_streamingTurnFrame = s_budgetResetFrame = 0;
        s_streamingTurn = s_extractBudget = s_unloadBudget = s_pendingJobCount = 0;
        s_updatingStreaming = s_deferDetailScheduling = false;
    }

    private void JoinStreaming()
    {
        if (s_streamingRegisterers.Count == 0)
            KelvaneSystem!.OnStreamingPositionsReady.Join(UpdateDetailStreaming);
        s_streamingRegisterers.Add(this);
    }

    private void LeaveStreaming()
    {
        if (s_streamingRegisterers.Remove(this) && s_streamingRegisterers.Count == 0)
            KelvaneSystem!.OnStreamingPositionsReady.Leave(UpdateDetailStreaming);
    }

    private void OnStreamingPositionsReady()
    {
        _detailQueuesPrepared = false;
        if (UpdateGrassWindIfChanged() || !useStreaming || CameraPositions.Count == 0)
            return;
        if (_firstUpdate || TerrainInRange())
            UpdateTargetChunks();
        else
            GiveUpAllChunks();
        _detailQueuesPrepared = true;
        ProcessPatchQueues();
    }

    private void ScheduleIfPrepared()
    {
        if (!_detailQueuesPrepared)
            return;
        var generation = _cacheGeneration;
        ProcessPatchQueues();
        if (_cacheGeneration == generation)
            _firstUpdate = false;
    }

    private void ResetBudgetIfNewFrame()
    {
        if (s_budgetResetFrame == KelvaneSystem!.RenderCycleCounter)
            return;
        s_budgetResetFrame = KelvaneSystem.RenderCycleCounter;
        s_extractBudget = Config.terrainMaxUploadsPerFrame;
        s_unloadBudget = Config.terrainMaxUnloadsPerFrame;
        s_pendingJobCount = 0;
        foreach (var registerer in s_activeRegisterers)
            s_pendingJobCount += registerer._pendingJobs.Count;
    }
}
