using System.Collections;

namespace QV;

/// <summary>An enumerator that can be reset and can run backwards.</summary>
public sealed class DoublyLinkedListEnumerator<T>(DoublyLinkedList<T> cache, bool reversed = false) : IEnumerator
{
    public DoublyLinkedList<T> Cache { get; } = cache;
    public DoublyLinkedListNode<T>? CurrentNode { get; private set; }
    public bool Reversed { get; } = reversed;

    public object? Current => (CurrentNode ?? throw new InvalidOperationException("the cursor stands on no value")).Value;

    public bool MoveNext()
    {
        var next = CurrentNode is null ? (Reversed ? Cache.Tail : Cache.Head) : Reversed ? CurrentNode.Prev : CurrentNode.Next;
        if (next is null) return false;
        CurrentNode = next;
        return true;
    }

    public void Reset() => CurrentNode = null;
}
