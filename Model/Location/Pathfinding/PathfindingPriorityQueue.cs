/*
 * Keeps cells in a binary heap inside an array: the children of slot i are 2i + 1 and 2i + 2, and
 * none is cheaper than its parent. Enqueue lifts a new cell from the end. Dequeue takes slot 0 and
 * sinks the last cell from there.
 */
namespace Quarrymoor.Model.Location.Pathfinding;

/// <summary>Cells by cost, the cheapest first. Equal ones keep a fixed order, so that device and backend find the same path.</summary>
public sealed class PathfindingPriorityQueue(int capacity)
{
    public readonly record struct QueueElement(int PositionX, int PositionY, int PositionZ, long Cost);

    private QueueElement[] _heap = new QueueElement[Math.Max(4, capacity)];

    public int Count { get; private set; }

    public void Clear() => Count = 0;

    public void Enqueue(in QueueElement element)
    {
        if (Count == _heap.Length)
            Array.Resize(ref _heap, Count * 2);
        var heap = _heap;
        int at = Count++;
        while (at > 0)
        {
            int parent = (at - 1) / 2;
            // Stopping at equal cost too leaves the cell that is already above in its place.
            if (heap[parent].Cost <= element.Cost)
                break;
            heap[at] = heap[parent];
            at = parent;
        }
        heap[at] = element;
    }

    public QueueElement Dequeue()
    {
        ArgumentOutOfRangeException.ThrowIfZero(Count);
        var heap = _heap;
        var first = heap[0];
        var last = heap[--Count];
        int at = 0;
        while (true)
        {
            int child = 2 * at + 1;
            if (child >= Count)
                break;
            // The left child wins a tie, so equal cells come out in a repeatable order.
            if (child + 1 < Count && heap[child + 1].Cost < heap[child].Cost)
                child++;
            if (heap[child].Cost >= last.Cost)
                break;
            heap[at] = heap[child];
            at = child;
        }
        heap[at] = last;
        return first;
    }
}
