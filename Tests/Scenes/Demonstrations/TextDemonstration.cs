/*
 * Lays out text on one canvas in ways that tend to go wrong: small and large sizes, several
 * alphabets, tags, shrinking to fit and partial display. Build places everything at fixed
 * positions and keeps the labels that Walk needs. Walk measures the three fitted labels, then
 * shows the last one half and in full.
 */
using System.Numerics;
using Quarrymoor.Engine;
using Quarrymoor.Engine.Interface;
using Quarrymoor.Engine.Text;
using Xunit;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>Sizes from 11 to 40 in three scripts, tags, a text fitted into three boxes, and one that is half typed.</summary>
public sealed class TextDemonstration : Demonstration
{
    private static readonly Vector4 Ink = Tint.Of(0x3A2418),
        Paper = Tint.Of(0xFFF9EB),
        Inset = Tint.Of(0xE9D6AE);
    private Label _typed = null!;
    private readonly Label[] _fitted = new Label[3];

    protected internal override void Build(SceneObject root) => root.AddCanvas("Canvas", 0, ui =>
        {
            ui.Fill(Paper, Place.Fill());
            float y = 20;
            foreach (int size in new[] { 11, 14, 18, 20, 22, 24, 28, 32, 36, 40 })
            {
                // Sizes that divide by 8, namely 24, 32 and 40, are bold, the others medium.
                // Without wrapping each stays on its one row.
                ui.Label(
                    $"{size}  The moor has not moved · Der Nebel weiß es · Мох и камень · Ομίχλη",
                    new TextStyle(size % 8 == 0 ? Face.Bold : Face.Medium, size, Ink, Wraps: false),
                    Place.At(24, y, 1240, size)
                );
                // The ten sizes add up to 245 and the gaps to 80, so y ends at 345, above the next
                // label at 390.
                y += size + 8;
            }
            ui.Label(
                "A <b>bold</b> word, a <color=#C8432B>red</color> one, a <size=40>large</size> one and an <unknown> tag.",
                new TextStyle(Face.Medium, 24, Ink),
                Place.At(24, 390, 1200, 50)
            );
            for (int i = 0; i < 3; i++)
            {
                // The boxes shrink from 310 by 90 to 260 by 70 and 210 by 50. The label is 20
                // narrower than its box, which leaves 10 on each side.
                ui.Fill(Inset, Place.At(24 + i * 330, 460, 310 - 50 * i, 90 - 20 * i));
                _fitted[i] = ui.Label(
                    "This text is fitted into its box, however small it is.",
                    new TextStyle(Face.SemiBold, 36, Ink, Least: 16),
                    Place.At(34 + i * 330, 460, 290 - 50 * i, 90 - 20 * i),
                    Align.Center
                );
            }
            ui.Fill(Inset, Place.At(24, 580, 970, 100));
            _typed = ui.Label(
                "Count the steps. Then count again.",
                new TextStyle(Face.Medium, 36, Ink),
                Place.At(44, 590, 900, 80),
                Align.TopLeft
            );
        });

    protected internal override IEnumerable<Shot> Walk()
    {
        // The same text in ever smaller boxes must come out strictly smaller each time, so the
        // size may not stop at 36 or at the least size, 16, for two of them.
        Assert.True(_fitted[0].Layout.Size > _fitted[1].Layout.Size && _fitted[1].Layout.Size > _fitted[2].Layout.Size);
        Assert.All(_fitted, f => Assert.True(f.Layout.Extent.X <= f.Rect.Size.X && f.Layout.Extent.Y <= f.Rect.Size.Y));
        _typed.Shown = _typed.Count / 2;
        yield return new Shot("half typed").Shows(5, 5, 0xFFF9EB);
        // More than any text has, so all of it is shown.
        _typed.Shown = int.MaxValue;
        yield return new Shot("typed").Differs();
    }
}
