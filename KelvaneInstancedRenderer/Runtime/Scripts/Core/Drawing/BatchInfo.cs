namespace Quarnby;

/// <summary>One part of one level of a prototype, with the numbers that the batch group gave out for it.</summary>
public record struct BatchInfo(int batchID, int meshID, int materialID, int signatureIndex, int lodLevel, int submeshIndex);
