namespace Quorvik.Ostrim;

/// <summary>The purchases that the service doesn't know yet, in their order.</summary>
internal sealed class PurchasesQueueFile(string path, OstrimLog log)
{
    private readonly AtomicStructFile<List<PostPurchaseRequest>> _file = new(path, log);

    public void QueuePurchase(PostPurchaseRequest request) => _file.Write([.. ReadAll(), request]);

    /// <summary>Removes all purchases with the same transaction.</summary>
    public void RemovePurchaseFromQueue(PostPurchaseRequest request) =>
        _file.Write(ReadAll().FindAll(queued => queued.PurchaseDetails.TransactionId != request.PurchaseDetails.TransactionId));

    public List<PostPurchaseRequest> ReadAll() => _file.Read() ?? [];

    public void Clear() => _file.Write([]);
}
