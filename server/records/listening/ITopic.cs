namespace Quarnby.Server;

/// <summary>Where the servers that watch a record, or a list, meet the one that changes it. Its key is the path.</summary>
internal interface ITopic : IGrainWithStringKey
{
    /// <summary>To be repeated: a topic lives in memory, and forgets its watchers when its silo dies.</summary>
    Task Watch(ITopicWatcher watcher);

    /// <summary>Ends when every watcher has told its players.</summary>
    Task Tell();
}
