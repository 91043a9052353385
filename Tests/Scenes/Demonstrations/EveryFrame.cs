using Quarrymoor.Desktop;

namespace Quarrymoor.Scenes.Demonstrations;

/// <summary>Draws each frame, and compares some of them with the same frame drawn in full.</summary>
internal sealed class EveryFrame(DesktopWindow window, string file, List<string> complaints)
{
    /// <summary>No multiple of the steps in which things drift.</summary>
    private const int Between = 17;

    /// <summary>A step of a colour is rounding, and what follows when the edges are smoothed.</summary>
    private const int Rounding = 3;

    /// <summary>The tip of a blade of grass may round to the next point. Whatever was forgotten is larger.</summary>
    private const int FewPoints = 4;

    private int _frame;

    public void Draw()
    {
        if (++_frame % Between != 0)
        {
            window.Draw();
            return;
        }
        var (kept, full) = (window.Picture(), Full());
        int most = 0,
            wrong = 0;
        for (int y = 0; y < kept.Height; y++)
        for (int x = 0; x < kept.Width; x++)
        {
            var (a, b) = (kept[x, y], full[x, y]);
            int apart = Math.Max(Math.Abs(a.R - b.R), Math.Max(Math.Abs(a.G - b.G), Math.Abs(a.B - b.B)));
            most = Math.Max(most, apart);
            if (apart > Rounding)
                wrong++;
        }
        if (wrong <= FewPoints)
            return;
        complaints.Add($"frame {_frame} is up to {most} steps from what it should be, at {wrong} points");
        kept.Beside(full).Save($"{file}-frame {_frame}, drawn in full at the right.png");
    }

    private Screenshot Full()
    {
        window.DrawsInFull = true;
        var picture = window.Picture();
        window.DrawsInFull = false;
        return picture;
    }
}
