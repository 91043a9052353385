using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Rendering;
using Quarrymoor.World.Location.Objects;

namespace Quarrymoor.World.Location.Effects;

/// <summary>What was just paid, rising from the thing that took it.</summary>
public sealed class SpentEnergy : Component
{
    private const float Life = 1.1f;
    private WorldText _text = null!;
    private float _age;

    public static void Show(LocationObjectBaseBehaviour over, int amount)
    {
        if (amount < 1 || over.Object.Parent is not { } parent) return;
        parent.Add("Spent", o =>
        {
            o.Transform.Position = over.Transform.Position + new Vector3(0, 1.2f, 0);
            var text = o.Add<WorldText>(t => (t.Text, t.Size, t.Icon) = ($"-{amount}", .42f, over.Host.Get<Assets>().Find<Picture>("icons/lunch")));
            o.Add<SpentEnergy>(s => s._text = text);
        });
    }

    protected override void Update()
    {
        _age += Host.Clock.Delta;
        Transform.Position += new Vector3(0, Host.Clock.Delta * .7f, 0);
        _text.Color = _text.Color with { W = Math.Clamp((Life - _age) * 3, 0, 1) };
        if (_age > Life) Object.Destroy();
    }
}
