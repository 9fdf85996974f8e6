namespace Quarnby;

/// <param name="FireTime">By the device's clock, in UTC.</param>
/// <param name="OpenKey">Tells it from earlier ones with the same id.</param>
public sealed record Notification(int Id, string Channel, string Title, string Body, DateTime FireTime, string OpenKey);
