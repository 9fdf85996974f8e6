using System.Text.Json;

namespace Quarnby.Engine;

/// <summary>A line in the books of the <see cref="PracticeStore"/>.</summary>
internal sealed class PracticeOrder
{
    private static readonly long TermTicks = TimeSpan.FromDays(30).Ticks;

    public string productId = "";
    public string transactionId = "";
    public ProductKind kind;
    public bool isComplete;

    /// <summary>Of a subscription, when its last paid month began.</summary>
    public long paidAtTicks;

    /// <summary>0 while a subscription renews, and for all else.</summary>
    public long endsAtTicks;

    public bool HasRunOut => endsAtTicks > 0 && Time.UtcNow.Ticks >= endsAtTicks;
    public bool IsDue => !isComplete || kind == ProductKind.NonConsumable;
    public bool IsToBeRenewed => kind == ProductKind.Subscription && endsAtTicks == 0 && Time.UtcNow.Ticks >= paidAtTicks + TermTicks;

    /// <summary>Begins the present month. Those in which nobody asked the store cost nothing.</summary>
    public void Renew() => paidAtTicks += (Time.UtcNow.Ticks - paidAtTicks) / TermTicks * TermTicks;

    public void EndWithThisTerm() => endsAtTicks = paidAtTicks + TermTicks;

    public StoreOrder ToOrder() =>
        new(productId, transactionId, isComplete ? OrderState.Confirmed : OrderState.Pending)
        {
            Receipt = Receipt(),
            // One that renews has no last day; with a date it would seem over at a start before the store has answered.
            Subscriptions = endsAtTicks > 0 ? [new(productId, new(endsAtTicks, DateTimeKind.Utc), Renews: false)] : null,
        };

    private string Receipt()
    {
        var purchase = JsonSerializer.Serialize(new { productId, autoRenewing = kind == ProductKind.Subscription && endsAtTicks == 0 });
        return JsonSerializer.Serialize(new { Payload = JsonSerializer.Serialize(new { json = purchase }) });
    }
}
