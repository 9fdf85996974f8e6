namespace Quarnby.Engine;

/// <summary>A scene on its way.</summary>
public sealed class SceneLoad : IProgress<float>
{
    private readonly Task _preparing;
    private volatile float _prepared;

    internal SceneRecipe Recipe { get; }
    public bool IsAdditive { get; }

    /// <summary>While false, the finished scene waits and <see cref="Progress"/> stays at 0.9.</summary>
    public bool MayEnter { get; set; } = true;

    public Scene? Scene { get; private set; }
    public bool IsDone => Scene is not null;

    /// <summary>Its recipe threw: the scene is there, but only in part.</summary>
    public bool HasFailed { get; internal set; }
    public float Progress =>
        IsDone ? 1
        : _preparing.IsCompleted ? 0.9f
        : 0.9f * _prepared;

    internal bool IsReady => MayEnter && _preparing.IsCompleted;

    internal SceneLoad(SceneRecipe recipe, bool additive, TaskScheduler? workers = null)
    {
        Recipe = recipe;
        IsAdditive = additive;
        _preparing = GameLoop.IsSteppedByHand
            ? Prepare()
            : Task.Factory.StartNew(Prepare, default, TaskCreationOptions.None, workers ?? TaskScheduler.Default);
    }

    private Task Prepare()
    {
        HasFailed = !Guard.Call(() => Recipe.Prepare(this), Recipe.Name);
        return Task.CompletedTask;
    }

    internal void Finish(Scene scene) => Scene = scene;

    void IProgress<float>.Report(float value) => _prepared = value;
}
