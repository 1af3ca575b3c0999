using System.Collections;

namespace QV;

/// <summary>A linked list that exposes its nodes, so that callers can move them.</summary>
public sealed class DoublyLinkedList<T> : IEnumerable<T>
{
    public DoublyLinkedListNode<T>? Head { get; private set; }
    public DoublyLinkedListNode<T>? Tail { get; private set; }

    public void AddAfter(DoublyLinkedListNode<T> node, T value) => AddAfter(node, new DoublyLinkedListNode<T>(value));

    public void AddAfter(DoublyLinkedListNode<T> node, DoublyLinkedListNode<T> newNode) => Link(node, newNode, node.Next);

    public void AddBefore(DoublyLinkedListNode<T> node, T value) => AddBefore(node, new DoublyLinkedListNode<T>(value));

    public void AddBefore(DoublyLinkedListNode<T> node, DoublyLinkedListNode<T> newNode) => Link(node.Prev, newNode, node);

    public void AddHead(DoublyLinkedListNode<T> node) => Link(null, node, Head);

    public void AddTail(DoublyLinkedListNode<T> node) => Link(Tail, node, null);

    /// <summary>
    /// The node must be in this list. It keeps its references to its old neighbours until it is linked again.
    /// </summary>
    public void Remove(DoublyLinkedListNode<T> node)
    {
        if (node.Prev is null) Head = node.Next;
        else node.Prev.Next = node.Next;
        if (node.Next is null) Tail = node.Prev;
        else node.Next.Prev = node.Prev;
    }

    public void RemoveHead()
    {
        if (Head is { } head) Remove(head);
    }

    public void RemoveTail()
    {
        if (Tail is { } tail) Remove(tail);
    }

    public IEnumerator<T> GetEnumerator()
    {
        for (var node = Head; node is not null; node = node.Next) yield return node.Value;
    }

    IEnumerator IEnumerable.GetEnumerator() => new DoublyLinkedListEnumerator<T>(this);

    private void Link(DoublyLinkedListNode<T>? before, DoublyLinkedListNode<T> node, DoublyLinkedListNode<T>? after)
    {
        (node.Prev, node.Next) = (before, after);
        if (before is null) Head = node;
        else before.Next = node;
        if (after is null) Tail = node;
        else after.Prev = node;
    }
}
