using System.Text.Json.Nodes;

namespace Quarnby.Server;

/// <summary>Every kind of record that there is. Whatever is not listed here is denied.</summary>
internal static class RuleTable
{
    public static IReadOnlyList<Rule> Rules { get; } =
    [
        new("liveops/config") { Readers = Readers.AnyConnection },
        new("liveops/config_dev") { Readers = Readers.AnyConnection },
        new(MessageRules.ChatSwitch) { Readers = Readers.Users },
        new(MessageRules.BugReportSwitch) { Readers = Readers.Users },
        new("chat/global/KEY")
        {
            Readers = Readers.Users,
            Listed = 50,
            Kept = 200,
            IsDated = true,
            Shape = Shapes.ChatLine,
            MayWrite = MessageRules.MayChat,
            Amend = MessageRules.AmendLine,
            PerWrite = Limits.ChatLines,
        },
        new("chat/reports/KEY")
        {
            Shape = Shapes.Complaint,
            MayWrite = MessageRules.MayComplain,
            PerWrite = Limits.Complaints,
        },
        new("bugreport/reports/KEY")
        {
            Shape = Shapes.BugReport,
            MayWrite = MessageRules.MayReportBug,
            PerWrite = Limits.BugReports,
        },
        new("bugreport/shots/KEY") { Shape = Shapes.Screenshot, MayWrite = MessageRules.MayAttachShot },
        new("buildings/BUILDING/units/NUMBER")
        {
            Readers = Readers.Users,
            Listed = FlatRules.UnitCount,
            Shape = Shapes.Unit,
            MayWrite = FlatRules.MayWriteUnit,
            Amend = FlatRules.AmendUnit,
            Proof = FlatRules.TransferProof,
        },
        new("apartmentIndex/USER")
        {
            Readers = Readers.Owner,
            Shape = Shapes.UnitIndex,
            MayWrite = ByOwner,
        },
        // Never a list: knowing a code is what opens the door.
        new("apartmentCodes/CODE")
        {
            Readers = Readers.Users,
            Shape = Shapes.DoorCode,
            MayWrite = FlatRules.MayWriteCode,
            Amend = FlatRules.AmendCode,
            Proof = FlatRules.TransferProof,
            PerTouch = Limits.DoorCodes,
        },
        new("apartmentDecor/USER")
        {
            Readers = Readers.Users,
            Shape = Shapes.Furniture,
            MayWrite = ByOwner,
        },
        new("apartmentTransfer/USER")
        {
            Readers = Readers.Owner,
            Shape = Shapes.Transfer,
            MayWrite = FlatRules.MayOfferTransfer,
        },
        new("mail/USER/KEY")
        {
            Readers = Readers.Owner,
            Listed = 200,
            Kept = 200,
            Shape = Shapes.Letter,
            MayWrite = MailRules.MayWriteLetter,
            Amend = MailRules.AmendLetter,
            PerWrite = Limits.Letters,
        },
        new("mailSent/USER/RECIPIENT/DAY")
        {
            Readers = Readers.Owner,
            Kept = 2,
            Shape = Shape.True,
            MayWrite = MailRules.MayMarkAsSent,
        },
        // How a hand-over or a duel of two players ended: the first of them to write it has said it for both.
        new("settlements/USER/OTHER/KEY")
        {
            Readers = Readers.Users,
            Kept = 20,
            KeptBy = "by",
            Shape = Shapes.Settlement,
            MayWrite = MaySettle,
            PerWrite = Limits.Settlements,
        },
        new("saves/USER/SLOT")
        {
            Readers = Readers.Owner,
            Shape = Shapes.Save,
            PerRead = Limits.SavesRead,
            MayWrite = SaveRules.MaySave,
        },
        new("sessions/USER")
        {
            Readers = Readers.Owner,
            Shape = Shapes.PlayLock,
            MayWrite = ByOwner,
            Amend = SaveRules.NameHolder,
        },
    ];

    private static Task<bool> ByOwner(Change change) => Task.FromResult(change.IsInOwnPlace);

    /// <summary>A game that missed the answer says the same again. Only whose word it is may take it back.</summary>
    private static Task<bool> MaySettle(Change word) =>
        Task.FromResult(
            word.Path.Steps[1..3].Contains(word.Update.User)
                && (
                    word.Deletes
                        ? word.Before.Text("by") == word.Update.User
                        : word.NamesWriterIn("by") && (word.Creates || JsonNode.DeepEquals(word.Before, word.After))
                )
        );
}
