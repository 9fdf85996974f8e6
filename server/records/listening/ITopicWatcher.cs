using Orleans.Concurrency;

namespace Quarnby.Server;

/// <summary>One server, as the topics see it.</summary>
internal interface ITopicWatcher : IGrainObserver
{
    /// <summary>Says no more than that: the database has the news, so late, doubled and crossing calls do no harm.</summary>
    [AlwaysInterleave]
    Task Changed(string topic);
}
