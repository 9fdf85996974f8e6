using System.Text.Json;

namespace Quarnby.Server;

/// <summary>Chat lines, complaints and bug reports: signed, written once, and never changed or taken back.</summary>
internal static class MessageRules
{
    public const string ChatSwitch = "chat/config/enabled";
    public const string BugReportSwitch = "bugreport/config/enabled";

    public static async Task<bool> MayChat(Change line) => line.IsPushed && line.NamesWriterIn("u") && await IsOn(line.Update, ChatSwitch);

    public static Task<bool> MayComplain(Change complaint) => Task.FromResult(complaint.IsPushed && complaint.NamesWriterIn("by"));

    public static async Task<bool> MayReportBug(Change report) =>
        report.IsPushed && report.NamesWriterIn("uid") && await IsOn(report.Update, BugReportSwitch);

    public static Task<bool> MayAttachShot(Change shot) =>
        Task.FromResult(shot.Creates && shot.Update.ChangeOf(RecordPath.Of("bugreport/reports", shot.Path.Key)) is { Creates: true });

    private static async Task<bool> IsOn(Update update, string path) =>
        (await update.Stored(RecordPath.Of(path)))?.GetValueKind() is JsonValueKind.True;
}
