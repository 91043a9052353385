using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;

namespace Quarrymoor.Ui.Workshop;

/// <summary>Lets somebody choose among named values, and gives back the value instead of its place in the list.</summary>
public sealed class DropdownWithDataWrapper<T>
{
    private readonly List<T> _data = [];
    private readonly List<(string Text, Picture? Picture)> _optionData = [];

    public void AddData(T data, string label, Picture? image)
    {
        _data.Add(data);
        _optionData.Add((label, image));
    }

    public void SetDataToDropdown(Choice dropdown) => dropdown.Options = [.. _optionData];

    /// <summary>What is not in the list selects its first value; nobody is told.</summary>
    public void SetSelectedData(T data, Choice dropdown) => dropdown.Index = Math.Max(0, _data.IndexOf(data));

    public T GetSelectedData(Choice dropdown) => _data[dropdown.Index];

    public List<T> GetData() => _data;

    public void ClearData()
    {
        _data.Clear();
        _optionData.Clear();
    }
}
