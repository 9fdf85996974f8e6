namespace Quarnby;

/// <summary>
/// A kernel of a compute program, looked up once. Where the program or the kernel is missing, as with the default value, every call
/// does nothing.
/// </summary>
internal readonly struct Kernel
{
    private readonly ComputeProgram? _program;
    private readonly int _index;

    public Kernel(ComputeProgram? program, string name)
    {
        _index = KelvaneRenderer.FindKernelSafe(program, name);
        _program = _index < 0 ? null : program;
    }

    public bool Exists => _program is not null;

    public Kernel With(string name, GraphicsBuffer? buffer)
    {
        _program?.SetBuffer(_index, name, buffer ?? throw new ArgumentNullException(name));
        return this;
    }

    public Kernel With(string name, int value)
    {
        _program?.Set(name, value);
        return this;
    }

    public Kernel With(string name, Vector4 value)
    {
        _program?.Set(name, value);
        return this;
    }

    public void WarmUp() => _program?.WarmUp(_index);

    /// <summary>With enough groups for so many threads. True when it ran.</summary>
    public bool Run(int threads, int threadsPerGroup = KelvaneRenderer.kThreadsInstances)
    {
        if (_program is null || threads < 1)
            return false;
        KelvaneRenderer.DispatchSafe(_program, _index, ((threads - 1) / threadsPerGroup) + 1);
        return true;
    }
}
