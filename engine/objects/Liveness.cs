namespace Quarnby.Engine;

public static class Liveness
{
    extension<T>(T? thing)
        where T : class, IAlive
    {
        /// <summary>
        /// The thing itself, or null once it is destroyed. Read every stored reference to a node or a component through
        /// this: <c>if (_barrel.Live is { } barrel)</c>, <c>_truck.Live?.Stop()</c>.
        /// </summary>
        public T? Live => thing is { IsDestroyed: false } ? thing : null;
    }
}
