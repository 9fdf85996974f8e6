using Quarnby.Wire;

namespace Quarnby.Engine;

/// <summary>For code that is no routine and can't wait for a request: <c>Database.Read(path).Then(Show, Complain);</c></summary>
public static class Answers
{
    private static readonly AtOnce Scheduler = new();

    /// <summary>Calls one of the two at the moment the answer is handed out, so in the server's order.</summary>
    public static void Then<T>(this Task<T> request, Action<T> done, Action<Refusal>? refused) =>
        request.ContinueWith(
            ended =>
            {
                if (ended.IsCompletedSuccessfully)
                    done.Raise(ended.Result);
                else
                    refused.Raise(RefusalOf(ended));
            },
            Scheduler
        );

    public static void Then(this Task<Done> request, Action done, Action<Refusal>? refused) => request.Then((Done _) => done(), refused);

    public static void IfRefused<T>(this Task<T> request, Action<Refusal> refused) => request.Then(static _ => { }, refused);

    /// <summary>Asks, and makes something of the answer before anybody else hears of it.</summary>
    internal static Task<T> Ask<TAnswer, T>(IRequest<TAnswer> request, Func<TAnswer, T> take)
        where TAnswer : IMessage
    {
        var outcome = new TaskCompletionSource<T>();
        ServerLink.Ask(request, answer => outcome.SetResult(take(answer)), refusal => outcome.SetException(new RefusedException(refusal)));
        return outcome.Task;
    }

    /// <summary>Fails a request that the server would answer by closing the link.</summary>
    internal static Task<Done> AskIfItFits(IRequest<Done> request)
    {
        if (request.IsWellFormed() && Envelope.Seal(request).Length <= Limits.MessageBytes)
            return ServerLink.Ask(request);
        var outcome = new TaskCompletionSource<Done>();
        ServerLink.Defer(() => outcome.SetException(RefusedException.Failed("The server takes no such value.")));
        return outcome.Task;
    }

    private static Refusal RefusalOf(Task failed) =>
        (failed.Exception?.InnerException as RefusedException)?.Refusal ?? new(Refusal.Failed, "The request was given up.");

    /// <summary>Requests end on the main thread, and what follows must stay there; the usual scheduler doesn't promise that.</summary>
    private sealed class AtOnce : TaskScheduler
    {
        protected override void QueueTask(Task task) => TryExecuteTask(task);

        protected override bool TryExecuteTaskInline(Task task, bool taskWasPreviouslyQueued) => TryExecuteTask(task);

        protected override IEnumerable<Task> GetScheduledTasks() => [];
    }
}
