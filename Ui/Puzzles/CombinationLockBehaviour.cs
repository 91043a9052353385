using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.World.Interface.Kit;

namespace Quarrymoor.Ui.Puzzles;

/// <summary>The wheels of a lock, side by side; as many are in use as its number has digits.</summary>
public sealed class CombinationLockBehaviour : Component
{
    public const int Most = 8;
    private const float Gap = 13, Widest = 504;

    private readonly List<NumberColumnBehaviour> _numberColumns = [];
    private int _numberCount;

    public void Build(UiBuilder ui)
    {
        for (int i = 0; i < Most; i++)
            ui.Box($"Wheel {i + 1}", Place.Center(NumberColumnBehaviour.Width, NumberColumnBehaviour.Height), wheel => _numberColumns.Add(wheel.Object.Add<NumberColumnBehaviour>(c => c.Build(wheel))));
    }

    /// <summary>Many wheels are smaller, so that all have room.</summary>
    public void Init(int numberCount)
    {
        _numberCount = numberCount;
        float step = NumberColumnBehaviour.Width + Gap;
        Transform.LocalScale = new(MathF.Min(1, Widest / (numberCount * step - Gap)));
        for (int i = 0; i < Most; i++)
        {
            _numberColumns[i].Object.Active = i < numberCount;
            ((RectTransform)_numberColumns[i].Transform).AnchoredPosition = new((i - (numberCount - 1) / 2f) * step, 0);
        }
    }

    /// <summary>Longer texts have more digits than there are wheels in use.</summary>
    public void SetValue(string combination)
    {
        for (int i = 0; i < _numberCount && i < combination.Length; i++) _numberColumns[i].SetValue(combination[i] - '0');
    }

    public string GetValue() => string.Concat(_numberColumns.Take(_numberCount).Select(static c => c.GetValue()));
}
