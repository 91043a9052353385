// Halos, glints and contact shadows: a colour that is only mixed or added, and faces the view where it should.
#vertex
uniform vec4 Tint;
out vec4 tone;
void vertex() { tone = color * Tint; place(world(position)); }

#fragment
in vec4 tone;
void fragment() { pixel = tone; }
