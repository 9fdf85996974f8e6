namespace Quarnby.Server;

/// <summary>A lock that may be held while awaiting: <c>using var turn = await semaphore.Enter();</c></summary>
internal static class Turn
{
    public static async ValueTask<Held> Enter(this SemaphoreSlim semaphore)
    {
        await semaphore.WaitAsync();
        return new(semaphore);
    }

    public readonly struct Held(SemaphoreSlim semaphore) : IDisposable
    {
        public void Dispose() => semaphore.Release();
    }
}
