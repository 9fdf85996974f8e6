using Quarnby.Wire;

namespace Quarnby.Engine;

/// <summary>Outlives links: it is announced on each new one, and tells only what it hasn't told before.</summary>
internal abstract class DatabaseListener(int id, IRequest<Done> request, Action<Refusal>? refused) : IDisposable
{
    public int Id => id;

    protected bool IsDisposed { get; private set; }

    public void Announce() =>
        ServerLink.Ask(
            request,
            answered: null,
            refusal =>
            {
                // A broken link is no refusal: the next one asks again.
                if (!IsDisposed && ServerLink.IsUp)
                    refused.Raise(refusal);
            }
        );

    public void Dispose()
    {
        IsDisposed = true;
        Database.End(this);
    }
}
